#pragma once

#include <any>
#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "platform/network/rooms.h"
#include "platform/scene/component.h"

namespace platform {

/// Who may send a remote call.
enum class MaySend { anyone, owner, master };

/// Makes an object one that all games of a room share: by its id, its owner, its remote calls and its pose. Without an
/// id it is still this game's alone.
///
/// A component offers its remote calls by name and sends them by member, so that a wrong name or argument does not
/// compile. The sender is who the service says, whatever the message claims. Each argument has its bounds; a call that
/// goes beyond them is dropped:
///
///     view->takes("load", MaySend::owner, *this, &Lorry::load, Within{0, 40});   // when it is created
///     void Lorry::load(const RoomPlayer& from, int crates) { ... }
///     view->callAll(&Lorry::load, 12);
class NetworkView : public Component {
public:
    int id = 0;              ///< the same in every game; below 1000 the content sets it, else the room
    Values data;             ///< what its maker said about it
    bool mayBeTaken = true;  ///< of the room's: whether a player can own it, and then remove it

    bool isMine() const;              ///< this game decides about it; also when it is this game's alone
    const RoomPlayer* owner() const;  ///< none: this game's alone, or the room's

    // --- remote calls; arguments are bool, int, float, double, text, vec3 and lists of int or text
    template <class C, class... A, std::same_as<Within>... Bounds>
    void takes(std::string name, MaySend who, C& receiver, void (C::*operation)(const RoomPlayer&, A...),
               Bounds... bounds) {
        static_assert(sizeof...(A) == sizeof...(Bounds), "within which bounds does each argument lie?");
        remoteCalls_.push_back({std::move(name),
                                who,
                                {{valueOf<A>({}).index(), bounds}...},
                                operation,
                                [to = Ref<C>(receiver), operation](auto& from, auto& values) {
                                    runWith(to.get(), operation, from, values, std::index_sequence_for<A...>());
                                }});
    }
    /// Here at once, then in all other games of the room, for as long as the player is in it.
    template <class C, class... A>
    void callAll(void (C::*operation)(const RoomPlayer&, A...), std::type_identity_t<A>... arguments) {
        send(wire::Receivers::others, 0, nameOf(operation), {valueOf<A>(arguments)...});
    }
    template <class C, class... A>
    void callMaster(void (C::*operation)(const RoomPlayer&, A...), std::type_identity_t<A>... arguments) {
        send(wire::Receivers::master, 0, nameOf(operation), {valueOf<A>(arguments)...});
    }
    template <class C, class... A>
    void call(const RoomPlayer& player, void (C::*operation)(const RoomPlayer&, A...),
              std::type_identity_t<A>... arguments) {
        send(wire::Receivers::player, player.number, nameOf(operation), {valueOf<A>(arguments)...});
    }

    /// Wants to own the object. It counts as the player's at once; when somebody else was quicker, `refused` is called.
    void take(std::function<void()> refused);

    // --- where it is: written 20 times a second by the owner's game, read by the others
    std::function<void(MessageWriter&)> writePose;  ///< writing nothing sends nothing
    std::function<void(MessageReader&)> readPose;   ///< use what was read only when the reader isWhole()

    void onCreate() override;
    void onRemove() override;

protected:  // for whoever tries what the others bear
    struct Argument {
        size_t kind;  // its place among the alternatives of a Value
        Within bounds;
    };
    struct RemoteCall {
        std::string name;
        MaySend who;
        std::vector<Argument> takes;
        std::any operation;
        std::function<void(const RoomPlayer& from, const Values& arguments)> run;

        bool fits(const Values& arguments) const;
    };
    std::vector<RemoteCall> remoteCalls_;

    void send(wire::Receivers to, int player, const std::string& name, Values arguments);

private:
    friend class Rooms;

    template <class A>
    static Value valueOf(const std::decay_t<A>& argument) {
        return Value(std::in_place_type<std::decay_t<A>>, argument);
    }
    template <class C, class... A, size_t... I>
    static void runWith(C* receiver, void (C::*operation)(const RoomPlayer&, A...), const RoomPlayer& from,
                        const Values& values, std::index_sequence<I...>) {
        if (receiver) (receiver->*operation)(from, std::get<std::decay_t<A>>(values[I])...);
    }
    template <class Operation>
    std::string nameOf(Operation operation) const {
        for (const RemoteCall& call : remoteCalls_)
            if (const auto* known = std::any_cast<Operation>(&call.operation); known && *known == operation)
                return call.name;
        return {};
    }

    Rooms& rooms() const;
    bool run(const RoomPlayer& from, const std::string& name, const Values& arguments);
    void taken(int owner, int turn);

    int owner_ = 0;  // number of a player
    int turn_ = 0;   // counts the changes of owner
    bool isOfRoom_ = false;
    std::function<void()> refused_;  // while the service has not answered
};

/// Whether this game decides about an object. Always so offline, and for whatever no match shares.
inline bool isMine(const SceneObject& object) {
    const auto* view = object.get<NetworkView>();
    return !view || view->isMine();
}

/// Whether the games of a match share this object.
inline bool isShared(const SceneObject& object) {
    return object.get<NetworkView>() != nullptr;
}

}  // namespace platform
