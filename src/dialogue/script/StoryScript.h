// A day of the story as its script says it, before it becomes records. docs/dialogue.md tells how scripts are written.
//
// Rows are lines of the file. Words that must be known elsewhere, in another script or in the content, are kept as
// mentions: they are checked once all files have been read.
#pragma once

#include "core/game.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/assets/Importer.h"

namespace game {

struct ScriptStep {
    enum class Kind { Line, Postcard, Picture, Answer, Direction, Condition, Jump };

    Kind kind = Kind::Line;
    int row = 0;
    int number = 0;    // of a line or an answer
    int speaker = 0;   // a person's id; 0 for nobody
    int performer = 0; // who does what a direction says
    int mood = 0;      // from 1; 0 as before
    std::string gesture = {};
    std::string text = {};    // what is read; a direction's command; a condition in Lua; where a jump leads
    std::string title = {};   // a direction as it is written, for logs
    std::string picture = {}; // of a postcard or a picture
    std::string command = {}; // what happens meanwhile
    int price = 0;
    bool isMeanwhile = false; // the next line doesn't wait for the direction
    bool showsIsland = false; // what the direction does is seen there
    bool remembers = false;   // what it does may change conditions

    std::vector<ScriptStep> steps = {};  // after the answer, or when the condition holds
    std::vector<ScriptStep> others = {}; // for who is too poor, or when it doesn't hold
};

struct StoryScript {
    using ThingState = StoryQuests::ThingState;
    using Problem = engine::Importer::Problem;

    struct Mention {
        enum class Kind {
            Asked,
            Remembered,
            Quest,
            Talk,
            Thing,
            View, // a thing, or a show
            Fog,
            Move,
            Sound,
            Music,
            Prop,
            Show,
            Picture,
            Postcard
        };
        Kind kind;
        std::string name = {};
        int row;
        std::vector<std::string> states = {}; // of a thing; of a move, who makes it
    };
    struct Quest {
        int row = 0;
        std::string name = {}, title = {}, about = {}, after = {}, thing = {};
        int titleRow = 0, aboutRow = 0;
        int stars = 1, minutes = 0;
        std::vector<std::string> states = {}; // several: the player chooses
        std::vector<ThingState> also = {};    // what changes along with it
        std::string fog = {};                 // that lies over the next place, and drifts off

        std::string picture() const { // in the list of tasks
            return states.size() > 1 ? "island/buildings/" + thing + "_" + states[0] + "_button"
                                     : "tasks/" + name;
        }
    };
    enum class Moment { Never, Opens, IsPaid, IsBuilt };
    struct Conversation {
        int row = 0;
        std::string name = {};
        bool isBark = false;
        std::string quest = {}; // a talk's
        Moment moment = Moment::Never;
        std::string after = {}, until = {}, event = {},
                    place = {};             // a bark's; the event as written: "3 losses"
        std::optional<bool> isByNight = {}; // without: at any time
        std::optional<int> minute = {};     // of the player's day, from which on it comes before all others
        std::vector<ScriptStep> steps = {};
    };

    int day = 0, dayRow = 0; // 0: on every day
    std::string dayName = {};
    std::vector<Quest> quests = {};
    std::vector<Conversation> conversations = {};
    std::vector<Mention> mentions = {};

    bool hasTalks() const {
        return std::ranges::any_of(conversations, [](auto& conversation) { return !conversation.isBark; });
    }
    std::string fileName() const {
        return day ? "day_" + std::to_string(day) : hasTalks() ? "events" : "life";
    }

    // Calls visit(step) for each, in the order of the file.
    template<class Visit> static void eachStep(const std::vector<ScriptStep>& steps, const Visit& visit) {
        for (auto& step : steps) {
            visit(step);
            eachStep(step.steps, visit);
            eachStep(step.others, visit);
        }
    }

    // Adds what is wrong to the problems, and leaves it out.
    static StoryScript read(const std::string& text, std::vector<Problem>& problems);
};

}
