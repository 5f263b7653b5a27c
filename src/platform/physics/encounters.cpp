/*
 * Turns Bullet's contact points and overlapping pairs into events for components, in two phases.
 * collect() reads the world after a step and only fills two queues; deliver() empties them and
 * calls the listeners, contacts before triggers. Between steps, touches are remembered by the
 * numbers of their two colliders, and the guests of a trigger in that trigger's own state. Both
 * carry the step in which they were last seen, which is how an end is noticed. Listeners may
 * destroy what an event names, so events hold Refs that are checked again before use.
 */
#include "platform/physics/encounters.h"

namespace platform {

namespace {

/// The collider that a contact met: a part of a compound is named by its index.
Collider* colliderAt(const btCollisionObject& object, int part) {
    const btCollisionShape& shape = *object.getCollisionShape();
    if (!shape.isCompound()) return colliderOf(shape);
    const auto& compound = static_cast<const btCompoundShape&>(shape);
    // An index that names no child falls back to the first one; an empty compound gives null.
    if (part < 0 || part >= compound.getNumChildShapes()) part = 0;
    return compound.getNumChildShapes() ? colliderOf(*compound.getChildShape(part)) : nullptr;
}

Collider* triggerOf(const btCollisionObject& object) {
    const Touchable& touchable = touchableOf(object);
    return touchable.kind == Touchable::Kind::trigger ? touchable.collider : nullptr;
}

/// Calls the live components of the collider's object and of its body's object.
template <class Call>
void eachListener(Collider& collider, Call&& call) {
    // Held by Ref, because a call may destroy the object; the loop below then stops. It also
    // counts by index and reads the size anew, since a call may change the list of components.
    Ref<SceneObject> objects[] = {&collider.object(), &collider.bodyObject()};
    // A collider on the body's own object would otherwise have its listeners called twice.
    if (objects[1] == objects[0].get()) objects[1] = nullptr;
    for (const auto& object : objects)
        for (size_t i = 0; object && i < object->components().size(); ++i)
            if (Component& component = *object->components()[i]; component.isLive()) call(component);
}

}  // namespace

void PhysicsWorld::Encounters::collect() {
    btDispatcher& dispatcher = *world_.dispatcher_;
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        for (int p = 0; p < manifold.getNumContacts(); ++p) noteTouch(manifold, manifold.getContactPoint(p));
    }
    pickNewTouches();

    if (world_.triggers_.empty()) return;
    // These are pairs whose bounding boxes overlap; testTrigger() does the exact test.
    const btBroadphasePairArray& pairs = world_.broadphase_->getOverlappingPairCache()->getOverlappingPairArray();
    for (int i = 0; i < pairs.size(); ++i) {
        const btCollisionObject &a = objectOf(*pairs[i].m_pProxy0), &b = objectOf(*pairs[i].m_pProxy1);
        Collider *first = triggerOf(a), *second = triggerOf(b);
        // Of two triggers the older one takes the other as its guest, so that each hears of the other once.
        if (first && (!second || first->state_->number < second->state_->number))
            testTrigger(*first, b);
        else if (second)
            testTrigger(*second, a);
    }
    // Has to follow the loop over the pairs, which renews the guests that are still inside.
    for (Collider* trigger : world_.triggers_) pickLeavers(*trigger);
}

void PhysicsWorld::Encounters::deliver() {
    // Each queue is moved out before its first call, so nothing a listener does can change the
    // list being walked.
    for (const Touch& touch : std::exchange(newTouches_, {})) tell(touch);
    for (const TriggerEvent& event : std::exchange(triggerEvents_, {})) tell(event);
}

// --- contacts

void PhysicsWorld::Encounters::noteTouch(const btPersistentManifold& manifold, const btManifoldPoint& point) {
    // A point without impulse is merely close: the solver did not have to push there.
    if (point.m_appliedImpulse <= 0) return;
    Collider* a = colliderAt(*manifold.getBody0(), point.m_index0);
    Collider* b = colliderAt(*manifold.getBody1(), point.m_index1);
    if (!a || !b) return;
    // Bullet's normal points from the second body to the first, so the minus signs give what the
    // second body receives, friction included.
    btVector3 impulse = -point.m_normalWorldOnB * point.m_appliedImpulse -
                        point.m_lateralFrictionDir1 * point.m_appliedImpulseLateral1 -
                        point.m_lateralFrictionDir2 * point.m_appliedImpulseLateral2;
    // The lower number goes first, so a pair has one key whichever way round Bullet reports it: 7
    // and 3 become {3, 7}. The impulse turns with the swap and remains the one given to b.
    if (b->state_->number < a->state_->number) {
        std::swap(a, b);
        impulse = -impulse;
    }
    Touch& touch = touches_[{a->state_->number, b->state_->number}];
    if (touch.steps == 0) touch.a = a, touch.b = b;
    // Several points of one pair in the same step count as one step.
    if (touch.lastIn != world_.steps_) ++touch.steps;
    touch.lastIn = world_.steps_;
    // Once reported, a touch only keeps lastIn fresh, so that scraping along does not start a new
    // one.
    if (touch.reported) return;
    touch.impulse += impulse;
    touch.point = point.getPositionWorldOnB();
}

void PhysicsWorld::Encounters::pickNewTouches() {
    constexpr int impactSteps = 2;  // a solver may spread one impact over two steps
    constexpr long apart = 15;      // steps without touching, after which it counts as a new touch
    for (auto entry = touches_.begin(); entry != touches_.end();) {
        Touch& touch = entry->second;
        // A touch that begins in step 100 is reported in step 101 either way: with the sum of both
        // steps if it goes on, or with the first alone if it has ended.
        if (!touch.reported && (touch.steps >= impactSteps || touch.lastIn < world_.steps_)) {
            touch.reported = true;
            announce(touch);
        }
        // A pair last seen in step 100 is kept through step 115 and dropped in 116, unless it
        // touches again by then.
        entry = world_.steps_ - touch.lastIn > apart ? touches_.erase(entry) : std::next(entry);
    }
}

/// Bodies that run into each other with several of their colliders at once do so in one impact, told by the colliders
/// that took most of it.
void PhysicsWorld::Encounters::announce(const Touch& touch) {
    // A touch may have waited a step for its report, and a collider may have gone meanwhile.
    if (!touch.a || !touch.b) return;
    for (Touch& known : newTouches_) {
        const bool isSame =
            &known.a->bodyObject() == &touch.a->bodyObject() && &known.b->bodyObject() == &touch.b->bodyObject();
        const bool isSwapped =
            &known.a->bodyObject() == &touch.b->bodyObject() && &known.b->bodyObject() == &touch.a->bodyObject();
        if (!isSame && !isSwapped) continue;
        // The sum is kept in the order of the known touch. If that gave 5 along x to its b, and a
        // swapped one gave -3 to its own b, the sum is 8.
        const btVector3 impulse = known.impulse + (isSame ? touch.impulse : -touch.impulse);
        if (touch.impulse.length2() > known.impulse.length2()) {
            known = touch;
            // The entry now has the colliders of the new touch, so the sum has to follow their
            // order.
            known.impulse = isSame ? impulse : -impulse;
        } else {
            known.impulse = impulse;
        }
        return;
    }
    newTouches_.push_back(touch);
}

void PhysicsWorld::Encounters::tell(const Touch& touch) {
    for (bool toFirst : {true, false}) {
        Collider *own = toFirst ? touch.a : touch.b, *other = toFirst ? touch.b : touch.a;
        if (!own || !other) return;
        vec3 impulse = fromBullet(toFirst ? touch.impulse : -touch.impulse);
        Contact contact{*other, *own, other->bodyObject(), impulse, fromBullet(touch.point)};
        eachListener(*own, [&](Component& component) {
            // The contact holds plain references, so both colliders are checked again before each
            // component: an earlier one may have destroyed them.
            if (touch.a && touch.b) component.onContact(contact);
        });
    }
}

// --- triggers

void PhysicsWorld::Encounters::testTrigger(Collider& trigger, const btCollisionObject& object) {
    Collider::State& state = *trigger.state_;
    const Touchable& other = touchableOf(object);
    const long steps = world_.steps_;
    if (state.touchable.movedIn < steps - 1 && other.movedIn < steps - 1) {  // neither moved: nothing changed
        // Guests must still be renewed, or pickLeavers() would report them as gone. For a body
        // this covers its other colliders too, as they share the one pair.
        for (auto& guest : state.inside)
            if (guest.other && guest.other->state_ &&
                (guest.other == other.collider || (other.body && guest.other->state_->body == other.body)))
                guest.seenIn = steps;
        return;
    }
    // The cast is unchecked: the shape of a trigger has to be convex.
    const auto& shape = static_cast<const btConvexShape&>(*state.shape->shape);
    const btTransform& pose = state.object->getWorldTransform();
    eachCollider(object, [&](Collider& part, const auto& partShape, const auto& partPose) {
        if (!world_.meet(trigger, part)) return;
        const auto& convex = static_cast<const btConvexShape&>(partShape);
        if (overlap(shape, pose, convex, partPose)) noteInside(trigger, part);
    });
}

void PhysicsWorld::Encounters::noteInside(Collider& trigger, Collider& other) {
    auto& inside = trigger.state_->inside;
    for (auto& guest : inside)
        if (guest.other == &other) {
            guest.seenIn = world_.steps_;
            return;
        }
    inside.push_back({&other, world_.steps_});
    triggerEvents_.push_back({&trigger, &other, true});
}

void PhysicsWorld::Encounters::pickLeavers(Collider& trigger) {
    const auto hasLeft = [this](const auto& guest) { return guest.seenIn < world_.steps_; };
    auto& inside = trigger.state_->inside;
    // A guest that was destroyed or disabled has no state any more; it is dropped without an exit
    // event.
    for (const auto& guest : inside)
        if (hasLeft(guest) && guest.other && guest.other->state_)
            triggerEvents_.push_back({&trigger, guest.other, false});
    std::erase_if(inside, hasLeft);
}

void PhysicsWorld::Encounters::tell(const TriggerEvent& event) {
    for (bool toTrigger : {true, false}) {
        Collider *own = toTrigger ? event.trigger : event.other, *other = toTrigger ? event.other : event.trigger;
        if (!own || !other) return;
        eachListener(*own, [&](Component& component) {
            if (!event.trigger || !event.other) return;
            event.entered ? component.onTrigger(*other) : component.onTriggerExit(*other);
        });
    }
}

}  // namespace platform
