/*
 * Registers templates whose shapes are made once, by the first load or by the worker, whichever
 * gets there first.
 */
#include "content/world/propWorkshop.h"

#include "platform/engine.h"
#include "platform/render/meshRenderer.h"
#include "platform/resources.h"

namespace content {

void PropWorkshop::offer(platform::Resources& resources, const std::string& path, int theme, const char* tag,
                         std::function<Design()> make) {
    // References into a list stay valid as it grows, so the template may keep this one.
    Job& job = jobs_.emplace_back();
    job.make = std::move(make);
    resources.add(path, [self = shared_from_this(), &job, theme, tag](SceneObject& root) {
        self->begin();
        const Design& design = job.result();
        root.setTag(tag);
        platform::showModel(root, design.model, themeMaterial(root.engine().stage, theme));
        for (const auto& add : design.additions) add(root);
    });
}

void PropWorkshop::begin() {
    std::call_once(hasBegun_, [this] {
        // Walks the list without a lock, so offers must be complete before a first template is
        // loaded.
        worker_ = std::jthread([this](std::stop_token stop) {
            for (Job& job : jobs_) {
                if (stop.stop_requested()) return;
                job.result();
            }
        });
    });
}

}  // namespace content
