// Moves the story on, or back.
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "goods/claims/PlayerWallet.h"
#include "quests/model/BaseQuestController.h"
#include "quests/model/FMUserDataBinder.h"
#include "quests/triggers/DialogueEventManagerListener.h"
#include "tools/acts/IslandJourneyAct.h"
#include "tools/debug/story/StoryProgress.h"

namespace game {

namespace {

// "quest hut_build": the story is there now. "quest hut_build paid": the player pays for it. "quest hut_build Abandoned": it
// is in that state.
class QuestAct : public IslandJourneyAct {
public:
    QuestAct()
        : IslandJourneyAct("quest",
                           "the story goes on there: all before it is done; with a state, such as Success, "
                           "only that changes, and \"paid\" pays for it",
                           "--quest", When::Launching) {
        // The names are read from StoryQuests at each call of the function; the constructor itself
        // doesn't need the quests to be loaded.
        takes("name", quest_, [] {
            std::vector<std::string> names;
            for (auto& quest : StoryQuests::instance()->quests) names.push_back(quest.name);
            return names;
        });
        takes("state", rest_);
    }
    // Chooses one of three ways. Without an AbstractGEManager only the first quest is noted, and a
    // state given with it is ignored. With no state or with "paid" the journey of the base class
    // begins. Any other word, such as Abandoned, goes straight to setState() and changes nothing
    // but that quest's state.
    void begin() override {
        if (!D::i<AbstractGEManager>())
            FMUserDataBinder::firstQuest = quest_; // of a new player
        else if (rest_.empty() || rest_[0] == "paid")
            JourneyAct::begin();
        else
            setState(rest_[0]);
    }
    static void describe(Describe<QuestAct>&);

protected:
    void check() override {
        auto quests = D::i<BaseQuestController>();
        // The states are bits, joined to a mask of those in which a quest can still be paid for.
        // One in Success is outside of it and is refused as paid.
        constexpr int isOpen =
            int(QuestState::Unassigned) | int(QuestState::Active) | int(QuestState::CanBeDone);
        // What follows concerns payment alone; a jump to a quest needs neither an open quest nor
        // stars.
        if (rest_.empty()) return;
        if (!QuestLog::isQuestInStateMask(quest_, isOpen)) throw Error(quest_ + " is paid already");
        if (!quests->isAbleToComplete(quests->getQuest(quest_)))
            throw Error(quest_ + " costs more stars than there are");
    }
    Steplet goOn() override {
        // begin() sends other words to setState(), so whatever is in rest_ here is "paid". check()
        // has the rules for it: the quest is open and the stars suffice.
        if (!rest_.empty()) {
            D::i<BaseQuestController>()->makeQuest(quest_);
            co_return;
        }
        // The quest is looked for by name in the order of the story. If none has that name, no
        // jump is made and the present progress is shown.
        for (auto& quest : StoryProgress::inOrder())
            if (quest->name() == quest_) {
                StoryProgress::jumpTo(quest);
                break;
            }
        co_yield StoryProgress::show();
    }

private:
    void setState(const std::string& name) const {
        auto& known = Type::of<QuestState>().valueNames();
        // A misspelled state is refused here, with a suggestion, before the quest log is touched.
        if (std::ranges::find(known, name) == known.end())
            throw Error("no quest is ever " + name + StringTools::didYouMean(name, known));
        QuestState state = QuestLog::stringToState(name);
        // Being there already is no error, and nothing is set a second time.
        if (QuestLog::getQuestState(quest_) == state) return;
        QuestLog::setQuestState(quest_, state);
        // The log may not take the change, so the state is read back, and the error names the one
        // the quest is really in.
        if (QuestLog::getQuestState(quest_) != state)
            throw Error(quest_ + " is " + QuestLog::stateToString(QuestLog::getQuestState(quest_)) +
                        ", from where no way leads to " + name);
    }

    std::string quest_;
    std::vector<std::string> rest_;
};

// Ends several quests at once: which_ picks the way in goOn(), and check() refuses beforehand what
// can't work. "open" has no check, since endOpen() has its own answer to there being no open
// quest.
class QuestsAct : public IslandJourneyAct {
public:
    QuestsAct()
        : IslandJourneyAct("quests",
                           "ends those that are open, that the stars pay for (paid), or all of this "
                           "day (place), and wins the levels for them") {
        takes("which", which_, [] { return std::vector<std::string>{"open", "paid", "place"}; });
    }
    static void describe(Describe<QuestsAct>&);

protected:
    void check() override {
        if (which_ == "paid" && PlayerWallet::of(PlayerWallet::starResource)->balance() < 1)
            throw Error("there are no stars to be spent");
        if (which_ == "place" && StoryProgress::open().empty()) throw Error("no quest is open");
    }
    Steplet goOn() override {
        if (which_ == "open") {
            co_yield endOpen();
        } else if (which_ == "paid") {
            // check() has only seen that there is one star at least. The next quest may cost more,
            // which shows only here.
            if (!StoryProgress::spendStars()) {
                fail("the stars don't pay for the next quest");
                co_return;
            }
        } else {
            StoryProgress::finishPlace();
        }
        co_yield StoryProgress::show();
    }

private:
    // Where none is open, another visit may bring the next one. If it doesn't, stars may be what keeps it away.
    static Steplet endOpen() {
        auto quests = StoryProgress::open();
        // The exchange runs only when no quest is open. The first such call finds false, leaves
        // true behind and spares the stars. A second one in a row finds true and takes the whole
        // balance: with 7 stars it adds -7.
        if (quests.empty() && std::exchange(wasInVain_, true))
            PlayerWallet::add(PlayerWallet::starResource,
                              -PlayerWallet::of(PlayerWallet::starResource)->balance());
        if (quests.empty()) co_return;
        wasInVain_ = false;
        // Lives in the coroutine's frame, so it is held across the yields below until the last
        // quest is ended.
        Lock talks = D::i<DialogueEventManagerListener>()->lockProcessing();
        // Goes through the list taken at the start; quests that open while others end wait for the
        // next call.
        for (auto& quest : quests) {
            StoryProgress::winLevels(quest->requiredStars());
            D::i<BaseQuestController>()->abandonQuest(quest->name());
            co_yield nullptr;
        }
    }

    // Static, as it has to outlast the single act: it tells the next one that the last found no
    // open quest.
    static inline bool wasInVain_ = false;
    std::string which_;
};

DESCRIBE(QuestAct) { d.base<IslandJourneyAct>().creates<Act>(); }
DESCRIBE(QuestsAct) { d.base<IslandJourneyAct>().creates<Act>(); }

}

}
