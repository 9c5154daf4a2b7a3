/*
 * Picks what the two lessons about tools point at, and keeps a mark for each tool that the player
 * has used or turned down. ToolLesson looks for the button of a new tool that has a good place on
 * the board now; AimLesson takes over when a tool is activated and shows that place. Both go by
 * isNewTool. The mark is set in learnTool when a tool is used, or in onOver when its lesson is
 * skipped, and it silences both.
 */
#include "presentation/boosts/ToolLesson.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/boosts/BoostSwapper.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/hints/HintBlobController.h"

namespace game {

DESCRIBE(ToolLesson) {
    d.base<LessonBlobController>();
    d.field("firstLevel", &ToolLesson::firstLevel);
    d.field("firstStep", &ToolLesson::firstStep);
}
DESCRIBE(AimLesson) { d.base<LessonBlobController>(); }

namespace {

std::string markOf(const std::string& tool) { return tool + "_used"; }

InGameHintNewModel hintFor(const Boost& tool, const char* what) {
    auto& names = InGameHintNewModel::boostSkillNames;
    InGameHintNewModel hint;
    hint.message = tool.skillModelName + what;
    // A name that isn't listed would give the size of the list as its index; both callers ask
    // isNewTool first, which rules that out.
    hint.boostIndex = int(std::ranges::find(names, tool.skillModelName) - names.begin());
    return hint;
}

}

bool ToolLesson::isNewTool(const Boost& boost) {
    return std::ranges::count(InGameHintNewModel::boostSkillNames, boost.skillModelName) &&
           isNew(markOf(boost.skillModelName));
}

void ToolLesson::registerSession(const Ref<AbstractInGameCycleController>& session) {
    LessonBlobController::registerSession(session);
    S::di<BoostSwitcher>()->boostUsingEventHandler.add({this, &ToolLesson::learnTool});
}

void ToolLesson::learnTool(const Ref<Boost>& boost) { learn(markOf(boost->skillModelName)); }

std::optional<LessonBlobController::Lesson> ToolLesson::due() {
    auto hints = S::di<HintBlobController>();
    auto& level = *session()->currentLvl();
    bool isWon = level.lvlUD() && level.lvlUD()->isComplete();
    // onShown sets isOver_, so a second tool waits for another level. With firstStep at 2, nothing
    // comes at steps 0 and 1.
    if (isOver_ || isWon || RuxaLevelManager::getOpeningNumber(level) < firstLevel ||
        session()->currentStep() < firstStep || !hints->isAllHintsAlreadyDisplayed() || hints->isHintDue())
        return {};
    auto boosts = S::di<BoostSwitcher>();
    for (auto& [button, boost] : boosts->buttonMap) {
        auto tool = boost.as<LocalBoost>();
        // A tool without a place worth it is passed over, so that the next button gets its chance.
        if (!tool || !boosts->isOpen(*tool) || !isNewTool(*tool) || !tool->bestPlace()) continue;
        Lesson lesson{hintFor(*tool, "_lesson"), {button}};
        lesson.hint.hintType = InGameHintNewModel::BoosterHint;
        return lesson;
    }
    return {};
}

// Who doesn't want it isn't asked again.
void ToolLesson::onOver(const InGameHintBlob& blob) {
    if (blob.isSkipTutorial) learn(markOf(blob.hint().unlockedSkillName()));
}

// The bubble hangs on the switcher's two events alone, so the base's registerSession isn't called
// here.
void AimLesson::registerSession(const Ref<AbstractInGameCycleController>&) {
    auto boosts = S::di<BoostSwitcher>();
    boosts->activateBoostEventHandler.add({this, [this](const Ref<Boost>&) { ask(); }});
    boosts->deactivateBoostEventHandler.add({this, [this](const Ref<Boost>&) { hideBlob(); }});
}

std::optional<LessonBlobController::Lesson> AimLesson::due() {
    auto tool = S::di<BoostSwitcher>()->currentActivatedBoost().as<LocalBoost>();
    if (!tool || !ToolLesson::isNewTool(*tool)) return {};
    Lesson lesson{hintFor(*tool, "_aim")};
    auto& places = lesson.hint.unlockedCellPos;
    auto& lit = lesson.hint.visibleCellPos;
    // The swapper needs two places, the source and the target of the hinted swap; other tools need
    // one.
    if (tool.as<BoostSwapper>()) {
        if (auto* swap = level()->hintedShuffle()) {
            lit = places = {*swap->sourceCellPosition, *swap->targetCellPosition};
            // The rest of the chain is lit but not unlocked. Places that are in already are left
            // out, so none is listed twice.
            for (auto& one : swap->shuffleChain)
                if (!std::ranges::count(places, IntVector2(*one))) lit.push_back(*one);
        }
    } else if (auto place = tool->bestPlace()) {
        lit = places = {*place};
    }
    if (places.empty()) return {};
    return lesson;
}

}
