/*
 * Prepares the tools when the workshop is opened. The player's data is replaced first; then a
 * steplet waits for the loaded bundles and, where debug tools are allowed, puts the blueprint into
 * the game. open() doesn't wait for the steplet's end.
 */
#include "core/log/DebugModel.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/Describe.h"
#include "engine/scene/SceneNode.h"
#include "main/Workshop.h"
#include "tools/debug/player/ProgressAppDataReplacer.h"
#include "tools/debug/time/TimeScaleView.h"
#include "tools/runs/RunArguments.h"

namespace game {

// Brings the bundle "tools" into the game: its blueprint Tools outlives all scenes.
class ToolsWorkshop : public Workshop {
public:
    std::unique_ptr<Arguments> arguments() const override { return std::make_unique<RunArguments>(); }
    void open() override {
        ProgressAppDataReplacer::replace();
        StepletRunner::immortalInstance()->runSteplet(bringTools());
    }
    static void describe(Describe<ToolsWorkshop>&);

private:
    static Steplet bringTools() {
        while (!D::i<ILoadedBundles>()) co_yield nullptr;
        // Stands before the check of allowDebugTools, so the view is registered even where the
        // tools themselves are not allowed.
        if (DebugModel::enableTimeScaleView) ComponentProvider::registerInSingleScope<TimeScaleView>();
        if (!DebugModel::allowDebugTools) co_return;
        PathAndBundleNamePair link{"Tools", "Tools", "tools"};
        Steplet loading = D::i<ILoadedBundles>()->loadAssetFromBundleAsync(link, Type::of<SceneNode>());
        co_yield loading;
        // If the blueprint can't be had as a SceneNode, the game goes on without the tools and no
        // error is thrown.
        if (auto blueprint = loading.current().as<Ref<Object>>().as<SceneNode>())
            instantiate(blueprint)->keepAcrossScenes();
    }
};

DESCRIBE(ToolsWorkshop) { d.base<Workshop>().creates<Workshop>(); }

}
