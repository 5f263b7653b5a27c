#include "platform/ref.h"

#include <deque>
#include <vector>

namespace platform {

namespace {
/// Memory only, no state of a game: slots stay where they are for as long as the process runs, so that an old reference
/// can always look. Each thread has its own, since a game and all that refers to it live on one thread.
struct SlotMemory {
    std::deque<Slot> all;
    std::vector<Slot*> unused;
};

SlotMemory& slotMemory() {
    thread_local auto* memory = new SlotMemory;  // never freed: objects may outlast the thread's other statics
    return *memory;
}
}  // namespace

Referable::Referable() {
    SlotMemory& memory = slotMemory();
    if (memory.unused.empty()) {
        slot_ = &memory.all.emplace_back();
    } else {
        slot_ = memory.unused.back();
        memory.unused.pop_back();
    }
    slot_->object = this;
}

void Referable::forget() {
    if (!slot_) return;
    slot_->object = nullptr;
    ++slot_->generation;
    slotMemory().unused.push_back(slot_);
    slot_ = nullptr;
}

}  // namespace platform
