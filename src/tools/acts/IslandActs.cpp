// What is said, played and seen on the island.
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "lobby/objects/IsoFieldController.h"
#include "tools/acts/IslandJourneyAct.h"
#include "tools/debug/Obstacles.h"

namespace game {

namespace {

// Brings the player to the island where necessary and starts the conversation there. The act is
// over once it has been started, not once it has been talked through.
class TalkAct : public IslandJourneyAct {
public:
    TalkAct() : IslandJourneyAct("talk", "a conversation of the story, such as dear_nora") {
        // The titles are read from the database by a function, when they are asked for, and not
        // while the act is constructed.
        takes("title", title_, [] {
            std::vector<std::string> titles;
            for (auto& talk : DialogueDatabaseController::instance()->masterDatabase()->conversations)
                titles.push_back(talk->title);
            return titles;
        });
    }
    static void describe(Describe<TalkAct>&);

protected:
    // Whether a line fits can be tested here only if the island is already there. From elsewhere
    // the journey begins without this test, and goOn() starts the conversation without making up
    // for it.
    void check() override {
        if (S::di<IsoFieldController>() && !DialogueManager::conversationHasValidEntry(title_))
            throw Error("no line of " + title_ + " fits what the player has done");
    }
    Steplet goOn() override {
        DialogueManager::startConversation(title_);
        co_return;
    }

private:
    std::string title_;
};

// Plays where the player is, without a journey. Only the sequence started last is remembered, so
// "stop" doesn't reach one that was played before it.
class StageAct : public Act {
public:
    StageAct()
        : Act("stage", "plays commands of a cut-scene, such as CameraTo(pier); \"stop\" ends the last ones") {
        takes("commands", commands_);
    }
    std::string obstacle() const override { return whyGameIsBusy(); }
    void begin() override {
        // The exchange clears last_, so a sequence that has been stopped isn't handed over a
        // second time.
        if (commands_ == "stop")
            DialogueManager::stopSequence(std::exchange(last_, nullptr));
        else
            last_ = DialogueManager::playSequence(commands_);
    }
    static void describe(Describe<StageAct>&);

private:
    // Shared by all acts of this kind, so that a later "stop" finds what an earlier act has
    // played.
    static inline Ref<Sequencer> last_;
    std::string commands_;
};

// Changes the state of one object of the island. Unlike the acts that travel, it is held back
// until the player is there.
class ThingAct : public Act {
public:
    ThingAct() : Act("thing", "how a thing of the island is: hut warm") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            // Away from the island the list is empty. Objects of other kinds are left out, because
            // states are changed on AbstractIsoStaticObject.
            if (auto field = S::di<IsoFieldController>())
                for (auto& [name, object] : field->objects())
                    if (object.as<AbstractIsoStaticObject>()) names.push_back(name);
            return names;
        });
        takes("state", state_);
    }
    // begin() uses the field without a test and relies on this having come back empty.
    std::string obstacle() const override {
        auto field = S::di<IsoFieldController>();
        return field && field->isInitialized() ? "" : "the player isn't on the island";
    }
    void begin() override {
        auto field = S::di<IsoFieldController>();
        // The change itself is the test; the possible states are gathered only for the message
        // after a refusal.
        if (field->changeIsoStaticObjectState(name_, state_)) return;
        std::vector<std::string> states;
        for (auto& state : field->getIsoFieldObjectByName(name_).as<AbstractIsoStaticObject>()->stateList())
            states.push_back(state.name);
        throw Error(name_ + " can't be " + state_ + ", but " + Text::join(states, ", "));
    }
    static void describe(Describe<ThingAct>&);

private:
    std::string name_, state_;
};

DESCRIBE(TalkAct) { d.base<IslandJourneyAct>().creates<Act>(); }
DESCRIBE(StageAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ThingAct) { d.base<Act>().creates<Act>(); }

}

}
