#pragma once

#include <map>
#include <memory>
#include <typeindex>
#include <utility>

namespace platform {

/// What the content tells the rules in rows instead of objects, such as the list of all vehicles: one table of each
/// type.
class Tables {
public:
    template <class T>
    void set(T table) {
        tables_[typeid(T)] = std::make_shared<const T>(std::move(table));
    }

    /// An empty one where the content has set none.
    template <class T>
    const T& get() const {
        static const T none{};
        const auto found = tables_.find(typeid(T));
        return found == tables_.end() ? none : *static_cast<const T*>(found->second.get());
    }

private:
    std::map<std::type_index, std::shared_ptr<const void>> tables_;
};

}  // namespace platform
