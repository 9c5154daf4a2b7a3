#include "presentation/boosts/ToolLesson.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/device/Prefs.h"
#include "level/boosts/BoostSwapper.h"
#include "level/session/FMInGameCycleController.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hints/InGameUIAccent.h"

namespace game {

DESCRIBE(ToolLesson) { d.base<Scriptlet>(); }

static std::string markOf(const Boost& boost) { return boost.skillModelName + "_used"; }

void ToolLesson::init(const Ref<BoostSwitcher>& boosts, const Ref<SceneNode>& hud) {
    finger_ = instantiate(Assets::load<SceneNode>("Widgets/Finger"), hud)->get<HintPointer>();
    boosts->activateBoostEventHandler.add({this, &ToolLesson::onArmed});
    boosts->deactivateBoostEventHandler.add({this, [this](const Ref<Boost>&) { hide(); }});
    boosts->boostUsingEventHandler.add({this, &ToolLesson::learn});
}

void ToolLesson::onDestroy() {
    if (finger_) destroy(finger_->node());
}

void ToolLesson::onArmed(const Ref<Boost>& boost) {
    auto tool = boost.as<LocalBoost>();
    if (!tool || !HintBlobController::isNew(markOf(*boost))) return;
    if (auto accent = S::di<InGameUIAccent>()) light_ = accent->showUIAccentFor({finger_->node()});
    if (boost.as<BoostSwapper>()) {
        auto& swaps = S::di<FMInGameCycleController>()->availableShuffles();
        auto best = std::ranges::max_element(swaps, {}, [](auto& swap) { return swap.shuffleChain.size(); });
        if (best != swaps.end())
            finger_->showDrag(best->sourceCellPosition->node()->position(),
                              best->targetCellPosition->node()->position());
    } else if (auto place = tool->bestPlace()) {
        finger_->showClick(place->node()->position());
    }
}

void ToolLesson::hide() {
    finger_->hide();
    light_.release();
}

void ToolLesson::learn(const Ref<Boost>& boost) {
    Prefs::setInt(markOf(*boost), 1);
    Prefs::save();
}

}
