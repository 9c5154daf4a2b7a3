// One node of a conversation: a line that somebody says, an answer of the player, or only directions.
//
// Its texts lie in the fields: "Dialogue Text" in the default language, "Dialogue Text ru" in Russian. They are read in
// the player's language, and in the default one where nothing is written.
#pragma once

#include "dialogue/IsoActionSequenceSelector.h"
#include "dialogue/database/Field.h"
#include "dialogue/database/Link.h"
#include "engine/base/Object.h"
#include "engine/base/Rect.h"

namespace game::parlivo {

enum class BarkLocation { Right, Left };
enum class DialogueUIMode { shownFull, hiddenFull };
enum class ActorPosition { Left, Right, Auto, Bark, Response }; // where the speaker stands

class DialogueEntry : public Object {
public:
    struct ScreenOverrideSequence {
        float width = 16, height = 9, screenSizeInches = 0;
        std::string sequence;
        static void describe(Describe<ScreenOverrideSequence>&);
    };
    static constexpr int startId = 0;

    int id = 0;
    std::vector<Field> fields;
    int conversationID = 0;
    bool isRoot = false, isGroup = false;
    std::string nodeColor;
    bool delaySimStatus = false;
    std::string falseConditionAction; // "Passthrough": what follows is asked all the same
    ConditionPriority conditionPriority = ConditionPriority::Normal;
    std::vector<Link> outgoingLinks;
    std::string conditionsString, customConditionsString, userScript; // Lua; the second asks the stage
    IsoActionSequenceSelector isoActionSequenceContainer;             // what people do meanwhile
    bool canBeInterrupted = false;
    float subtitleDelay = 0, autoCloseDelay = 0; // seconds
    bool showPers = true;                        // the faces of both are seen
    bool customView = false;                     // fills the screen: a postcard
    std::string conversantName;
    bool useBarkUI = false; // a bubble over the speaker's head
    int price = 0;          // of an answer, in gold
    Link notEnoughGoldLink; // what a player hears who can't pay it
    BarkLocation barkLocation = BarkLocation::Right;
    Rect canvasRect; // in the author's tool
    std::vector<ScreenOverrideSequence> overrideSequences;
    DialogueUIMode dialogueUIMode = DialogueUIMode::shownFull;
    ActorPosition actorPosition = ActorPosition::Left;

    std::string title() const;
    int actorID() const;
    int conversantID() const;
    std::string dialogueText() const;
    std::string menuText() const;
    std::string sequence() const;
    std::string responseMenuSequence() const;
    float textSpeed() const;                // 1 when nobody says otherwise
    std::string subtitleText() const;       // what is said
    std::string responseButtonText() const; // what stands on the button
    std::string actualSequence() const;     // for the screen of this device

    static void describe(Describe<DialogueEntry>&);
};

}
