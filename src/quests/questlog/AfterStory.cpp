/*
 * Counts once, on creation, what is left to do after the story, and fills the rows with it; a row
 * with a count of 0 is hidden. The buttons for looks and play first close the list and act when no
 * popup is open or opening, while the letters open on top of it.
 */
#include "quests/questlog/AfterStory.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/ui/screen/StoryLetters.h"
#include "engine/base/Text.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/ports/IPlayButton.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AfterStory) {
    d.base<Scriptlet>();
    d.field("popup", &AfterStory::popup);
    d.field("thanks", &AfterStory::thanks);
    d.field("looks", &AfterStory::looks);
    d.field("letters", &AfterStory::letters);
    d.field("levels", &AfterStory::levels);
    d.field("looksCount", &AfterStory::looksCount);
    d.field("lettersCount", &AfterStory::lettersCount);
    d.field("levelsCount", &AfterStory::levelsCount);
    d.field("play", &AfterStory::play);
    d.field("lettersPopup", &AfterStory::lettersPopup).tag("names", "popups");
    d.call("onLooks", &AfterStory::onLooks);
    d.call("onLetters", &AfterStory::onLetters);
    d.call("onPlay", &AfterStory::onPlay);
}

// Counts the main season's levels from the next one on, itself included. If that is 48 and the
// numbers run to 50, the result is 3.
static int countFrom(const LvlModel& next, const Match3LevelManager& levels) {
    int first = next.calcLvlNumber(), count = 0;
    for (auto& episode : levels.getSeasonEpisodes(levels.mainSeason()))
        count += int(std::ranges::count_if(levels.getEpisodeLevels(episode),
                                           [&](auto& level) { return level->calcLvlNumber() >= first; }));
    return count;
}

void AfterStory::onCreate() {
    thanks->setActive(true);
    auto field = S::di<IsoFieldController>();
    // A look counts when the player may choose it and hasn't bought it yet.
    auto isUntried = [](const StateOfISO& state) {
        return state.isSelectableByPlayer && !state.alreadyBought;
    };
    int looksLeft = 0;
    if (field)
        for (auto& [name, object] : field->objects()) {
            auto thing = object.as<AbstractIsoStaticObject>();
            auto* now = thing ? thing->currentStateSilent() : nullptr;
            // Things without a state, in a state that the player can't choose, or still being
            // built are left out, together with their looks.
            if (!now || !now->isSelectableByPlayer || thing->isBuilding()) continue;
            auto untried = int(std::ranges::count_if(thing->stateList(), isUntried));
            // The first find is kept for onLooks, which leads the player there.
            if (untried && !untried_) untried_ = thing;
            looksLeft += untried;
        }
    auto manager = RuxaLevelManager::instance();
    // Without a manager or a next level the count stays 0, and the row disappears.
    auto level = manager ? manager->getLastAvailableLevel() : nullptr;
    int lettersRead = int(StoryLetter::all().size()), levelsLeft = level ? countFrom(*level, *manager) : 0;

    auto show = [](const Ref<SceneNode>& row, const Ref<Label>& label, const char* text, int count) {
        row->setActive(count > 0);
        // The count is used twice: to select the wording and to fill in the number.
        label->text = Text::format(Localization::get(text, count), count);
    };
    show(looks, looksCount, "looks_left", looksLeft);
    show(letters, lettersCount, "letters_to_read", lettersRead);
    show(levels, levelsCount, "levels_left", levelsLeft);
    play->text = IPlayButton::whatComesNext();
}

// Takes the action by value, because it has to live in the coroutine until the wait is over; a
// reference could dangle by then.
static Steplet whenClosed(Action<> closed) {
    auto popups = D::i<IPopupManager>();
    while (popups->isPopupOpenedOrOpening()) co_yield nullptr;
    closed();
}

void AfterStory::close(Action<> closed) {
    popup->onCloseButton();
    // The common runner carries the wait, so it doesn't hang on this scriptlet, whose popup is
    // just closing.
    StepletRunner::instance()->runSteplet(whenClosed(std::move(closed)));
}

void AfterStory::onLooks() {
    // The lambda holds its own Ref and doesn't touch this object, since it runs after the list has
    // closed.
    if (untried_) close({untried_.get(), [thing = untried_] { thing->showImageSelectUI(); }});
}

void AfterStory::onLetters() { D::i<IPopupManager>()->openPopup(lettersPopup); }

void AfterStory::onPlay() {
    close({[] {
        // Looked up only after the wait; if the scene has no such button then, nothing happens.
        if (auto button = S::di<IPlayButton>()) button->hardClick();
    }});
}

}
