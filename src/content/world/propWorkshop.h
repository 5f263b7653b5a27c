#pragma once

#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "content/world/propBuilder.h"

namespace platform {
class Resources;
}

namespace content {

/// Makes the shapes of houses and small objects. Once a first one is wanted, a thread of its own makes the others too,
/// so that an island is ready before the player gets there.
class PropWorkshop : public std::enable_shared_from_this<PropWorkshop> {
public:
    struct Look {
        int theme, region, variant;
    };

    /// Offers a template. The tag is that of its root.
    template <class Builder>
    void add(platform::Resources& resources, const std::string& path, const Look& look, const char* tag,
             std::function<void(Builder&)> draw) {
        offer(resources, path, look.theme, tag, [=] {
            Builder m(look.theme, look.region, look.variant);
            draw(m);
            return Design{m.build(), m.additions()};
        });
    }

private:
    struct Design {
        platform::Model model;
        std::vector<std::function<void(SceneObject&)>> additions;
    };
    struct Job {
        std::function<Design()> make;
        std::once_flag isMade;
        Design design;

        const Design& result() {
            std::call_once(isMade, [this] { design = make(); });
            return design;
        }
    };

    void offer(platform::Resources& resources, const std::string& path, int theme, const char* tag,
               std::function<Design()> make);
    void begin();

    std::list<Job> jobs_;
    std::once_flag hasBegun_;
    std::jthread worker_;  // the last member, so that it ends first
};

}  // namespace content
