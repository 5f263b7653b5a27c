#pragma once

#include <cstdint>

namespace platform {

class Referable;

/// Where a reference looks. A slot outlives its object and is used again under the next generation.
struct Slot {
    Referable* object = nullptr;
    uint32_t generation = 0;
};

/// Something that references can point at.
class Referable {
public:
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    Slot* slot() const { return slot_; }

protected:
    Referable();
    ~Referable() { forget(); }

    /// From now on every reference to this object reads "none".
    void forget();

private:
    Slot* slot_;
};

/// A reference that reads "none" (null) once its object is destroyed. Plain data: copied freely, needs no clean-up.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(T* object) : slot_(object ? object->slot() : nullptr), generation_(slot_ ? slot_->generation : 0) {}
    Ref(T& object) : Ref(&object) {}

    bool exists() const { return slot_ && slot_->generation == generation_; }
    T* get() const { return exists() ? static_cast<T*>(slot_->object) : nullptr; }

    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }
    operator T*() const { return get(); }
    explicit operator bool() const { return exists(); }

private:
    Slot* slot_ = nullptr;
    uint32_t generation_ = 0;
};

}  // namespace platform
