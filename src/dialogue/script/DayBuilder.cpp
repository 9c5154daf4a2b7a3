#include "dialogue/script/DayBuilder.h"

#include "core/util/StringTools.h"
#include "dialogue/script/ScriptCondition.h"
#include "dialogue/script/ScriptDirection.h"
#include "dialogue/script/ScriptWords.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"

namespace game {

using namespace parlivo;

namespace {

constexpr int firstDayOfTwoIslands = 7;

// A text of the script and its translation.
void setText(std::vector<Field>& fields, const std::string& title, const std::string& text,
             const std::string& key, const DayBuilder::Texts& russian) {
    Field::setValue(fields, title, text);
    if (auto found = russian.find(key); found != russian.end())
        Field::setValue(fields, title + " ru", found->second);
}

template<class T>
std::shared_ptr<T> addRecord(DialogueDatabase::List<T>& list, int id, const std::string& name) {
    auto record = std::make_shared<T>();
    record->id = id;
    Field::setValue(record->fields, "Name", name);
    record->migrateToFields();
    list.push_back(record);
    return record;
}

void addPeople(const DayBuilder::Texts& russian, DialogueDatabase& database) {
    int id = 0;
    for (auto& person : ScriptWords::people) {
        auto actor = addRecord(database.actors, ++id, person.id);
        if (!person.shown) continue;
        setText(actor->fields, "Display Name", person.shown, "name." + std::string(person.name), russian);
        actor->actorBlueprint = AssetReference(PathAndBundleNamePair{
            person.id, "portraits/" + std::string(person.id), std::string(Assets::builtInName)});
    }
    auto player = addRecord(database.actors, ScriptWords::player, "player");
    Field::setValue(player->fields, "IsPlayer", true);
}

void addQuest(const StoryScript::Quest& quest, int day, const DayBuilder::Texts& russian,
              DialogueDatabase& database) {
    auto record = addRecord(database.items, StringTools::idOf(quest.name), quest.name);
    setText(record->fields, "Title", quest.title, quest.name + ".title", russian);
    if (!quest.about.empty())
        setText(record->fields, "Description", quest.about, quest.name + ".about", russian);
    Field::setValue(record->fields, "QuestLocation", day);
    Field::setValue(record->fields, "After", quest.after);
    if (!quest.thing.empty()) {
        Field::setValue(record->fields, "WaitTarget", quest.thing);
        Field::setValue(record->fields, "States", Text::join(quest.states, ","));
        Field::setValue(record->fields, "Picture", quest.picture());
    }
    if (quest.minutes) Field::setValue(record->fields, "Completion Time", quest.minutes * 60);
    record->baseRequiredStars = quest.stars;
    record->migrateToFields();
}

// In which state of its quest a talk is played.
std::string stateOf(StoryScript::Moment moment) {
    switch (moment) {
    case StoryScript::Moment::Opens:
        return "Active";
    case StoryScript::Moment::IsPaid:
        return "Success";
    case StoryScript::Moment::IsBuilt:
        return "FinalState";
    case StoryScript::Moment::Never:
        break;
    }
    return "";
}

// Where the steps say that something is built; also in talks that they lead to. `itself` is what happens where nobody works at
// it. False when none of them says where.
bool setBuild(std::vector<ScriptStep>& steps, const std::string& command, const std::string& itself,
              StoryScript& script, std::set<std::string> followed = {}) {
    bool isSet = false;
    for (auto& step : steps) {
        bool isItself = step.text == ScriptDirection::buildItselfStep;
        if (isItself || step.text == ScriptDirection::buildStep)
            step.text = isItself ? itself : command, isSet = true;
        isSet |= setBuild(step.steps, command, itself, script, followed);
        isSet |= setBuild(step.others, command, itself, script, followed);
        auto next = std::ranges::find(script.conversations, step.text, &StoryScript::Conversation::name);
        if (step.kind == ScriptStep::Kind::Jump && next != script.conversations.end() &&
            next->quest.empty() && followed.insert(next->name).second)
            isSet |= setBuild(next->steps, command, itself, script, followed);
    }
    return isSet;
}

ScriptStep direct(const StoryScript::Quest& quest, const std::string& title, const std::string& command,
                  bool isMeanwhile = false) {
    return {.kind = ScriptStep::Kind::Direction,
            .row = quest.row,
            .text = command,
            .title = "[" + title + "]",
            .isMeanwhile = isMeanwhile,
            .showsIsland = true};
}

StoryScript::Conversation* talkOf(const StoryScript::Quest& quest, StoryScript::Moment moment,
                                  StoryScript& script) {
    for (auto& talk : script.conversations)
        if (talk.quest == quest.name && talk.moment == moment) return &talk;
    return nullptr;
}

// Whether the view comes near to a thing before anybody speaks.
bool comesNear(const std::vector<ScriptStep>& steps, const std::string& thing) {
    auto said =
        std::ranges::find_if(steps, [](auto& step) { return step.kind != ScriptStep::Kind::Direction; });
    return std::any_of(steps.begin(), said,
                       [&](auto& step) { return step.text == "CameraTo(" + thing + ",near)"; });
}

// What a quest builds goes up in the talk after it was paid: where that says so, or else at its end. Without such a talk
// it gets one of no words. What the player chose and what took its time is shown in the talk after that, which then begins
// with what changes along with it, unless it says where, and with the cloud that drifts off.
void addBuild(const StoryScript::Quest& quest, bool isFirstChoice, StoryScript& script) {
    if (quest.thing.empty() || quest.states.empty()) return;
    if (!talkOf(quest, StoryScript::Moment::IsPaid, script))
        script.conversations.push_back({.row = quest.row,
                                        .name = quest.name + "_build",
                                        .quest = quest.name,
                                        .moment = StoryScript::Moment::IsPaid});
    auto& build = talkOf(quest, StoryScript::Moment::IsPaid, script)->steps;
    bool isChosen = quest.states.size() > 1;
    auto* talk = talkOf(quest, StoryScript::Moment::IsBuilt, script);
    bool stays = talk && comesNear(talk->steps, quest.thing);
    auto show = [&](const std::string& state, const std::string& who) {
        std::string more = stays ? "," + who + ",stays" : who.empty() ? "" : "," + who;
        return Text::format("BuildShow({0},{1},{2}{3})", quest.thing, state, quest.stars, more);
    };
    std::string command = isChosen ? "ImageSelectUI(" + quest.thing + (isFirstChoice ? ",true)" : ")")
                                   : show(quest.states[0], "");
    std::string itself = isChosen ? command : show(quest.states[0], "itself");
    if (!setBuild(build, command, itself, script)) build.push_back(direct(quest, "build", command));

    auto& steps = talk ? talk->steps : build;
    std::vector<ScriptStep> news;
    if (isChosen && talk) news.push_back(direct(quest, "look at it", show("", "")));
    std::vector<std::string> builds;
    for (auto& [thing, state] : quest.also) builds.push_back("BuildObject(" + thing + "," + state + ")");
    if (std::string also = Text::join(builds, "; "); !also.empty())
        if (!talk || !setBuild(steps, also, also, script)) {
            news.push_back(direct(quest, "build what changes, too", also));
            news.push_back(direct(quest, "look at it", "Delay(0.8)"));
        }
    if (!quest.fog.empty()) news.push_back(direct(quest, "clear " + quest.fog, "LiftFog(" + quest.fog + ")"));
    steps.insert(talk ? steps.begin() : steps.end(), news.begin(), news.end());
}

// With the last line that is always said: once the talk is over its card is seen.
void announce(const StoryScript::Quest& quest, StoryScript& script) {
    auto* talk = talkOf(quest, StoryScript::Moment::Opens, script);
    if (!talk) return;
    auto line = std::ranges::find(talk->steps.rbegin(), talk->steps.rend(), ScriptStep::Kind::Line,
                                  &ScriptStep::kind);
    if (line == talk->steps.rend()) return;
    line->command = "ShowQuestNotification(left," + quest.name + ")"; // where the button of the tasks is
}

// In the dark nobody sees the way of the view, how night falls or how something is built: they take no time.
void cutInTheDark(StoryScript::Conversation& conversation) {
    bool isDark = false;
    for (auto& step : conversation.steps) {
        if (step.text.starts_with("CircleBlackOut(")) isDark = step.text == "CircleBlackOut(true)";
        if (!isDark) continue;
        if (step.text == "Night()") step.text = "SwitchDayTime(1,0)";
        if (step.text == "Day()") step.text = "SwitchDayTime(0,0)";
        if (step.text.starts_with("BuildShow(")) {
            auto words = Text::split(step.text.substr(10), ",");
            step.text = "BuildObject(" + words[0] + "," + words[1] + ")";
        }
        if (step.text.starts_with("CameraTo(")) {
            step.text.pop_back();
            step.text += step.text.find(',') == step.text.npos ? ",,now)" : ",now)";
        }
    }
}

// From the first day on which there are two islands the last line of a day is said before both of them, and a cloud over the
// next place drifts off behind it. While a picture fills the screen nobody sees the way there.
void showIslands(const StoryScript::Quest& last, std::vector<ScriptStep>& steps) {
    using Kind = ScriptStep::Kind;
    auto isSaid = [](const ScriptStep& step) { return step.kind != Kind::Direction; };
    auto line = std::find_if(steps.rbegin(), steps.rend(), isSaid);
    if (line == steps.rend()) return;
    auto before = std::find_if(std::next(line), steps.rend(), isSaid);
    bool isHidden = before != steps.rend() && before->kind == Kind::Picture;
    auto step = direct(last, "both islands", isHidden ? "CameraTo(islands,,now)" : "CameraTo(islands)");
    step.showsIsland = !isHidden;
    auto place = std::next(steps.insert(isHidden ? before.base() : std::prev(line.base()), step));
    if (last.fog.empty()) return;
    steps.insert(place, direct(last, "clear " + last.fog, "FogOfWar(disable," + last.fog + ",3)"));
    std::erase_if(steps, [&](auto& one) { return one.text == "LiftFog(" + last.fog + ")"; });
}

bool hasMusic(const StoryScript::Quest& quest, const StoryScript& script) {
    bool has = false;
    for (auto& talk : script.conversations)
        if (talk.quest == quest.name)
            StoryScript::eachStep(talk.steps, [&](const ScriptStep& step) {
                has |= step.kind == ScriptStep::Kind::Direction && step.text.starts_with("SwitchMusic(");
            });
    return has;
}

// A day begins in a circle that opens on the morning, with its name, and ends with a postcard of what is seen then, and with
// the music of its last talks. The first one needs no circle: the island has just come into sight.
void frameDay(StoryScript& script) {
    if (!script.day || script.quests.empty()) return;
    auto &first = script.quests.front(), &last = script.quests.back();
    if (auto* talk = talkOf(first, StoryScript::Moment::Opens, script)) {
        auto& steps = talk->steps;
        if (!steps.empty() && steps[0].text == "Day()") steps.erase(steps.begin());
        std::vector<ScriptStep> dark, light{direct(first, "name of the day", "ShowNewDayBlob(1.6)", true)};
        if (script.day > 1) {
            dark = {direct(first, "dark", "CircleBlackOut(true)"),
                    direct(first, "morning", "SwitchDayTime(0,0)")};
            light.push_back(direct(first, "light", "CircleBlackOut(false)"));
        }
        // Who comes first is there already when the circle opens, and who leaves first has gone. It opens on the first view.
        auto comes = [](const ScriptStep& step) {
            return step.text.starts_with("Comes(") || step.text.starts_with("Leaves(");
        };
        auto seen = std::find_if_not(steps.begin(), steps.end(), comes);
        if (script.day > 1 && seen != steps.end() && seen->text.starts_with("CameraTo(")) ++seen;
        steps.insert(seen, light.begin(), light.end());
        steps.insert(steps.begin(), dark.begin(), dark.end());
    }
    auto* end = talkOf(last, StoryScript::Moment::IsBuilt, script);
    if (!end) end = talkOf(last, StoryScript::Moment::IsPaid, script);
    if (!end || end->steps.empty()) return; // it isn't written yet
    if (script.day >= firstDayOfTwoIslands) {
        showIslands(last, end->steps);
        bool isShown = end->steps.back().kind == ScriptStep::Kind::Direction; // what lay below it
        if (!last.fog.empty() && !isShown) end->steps.push_back(direct(last, "look at it", "Delay(2.5)"));
    }
    // Nothing lies over the island in the silence before it.
    std::string silence;
    if (auto& step = end->steps.back(); step.text.starts_with("Delay(")) {
        silence = step.text.substr(6, step.text.size() - 7);
        end->steps.pop_back();
    }
    end->steps.push_back(direct(last, "postcard", "LocationFinishPopup(" + silence + ")"));
    if (hasMusic(last, script)) end->steps.push_back(direct(last, "music of the island", "SwitchMusic()"));
    end->steps.push_back(direct(last, "back", "CameraTo(back)"));
}

void addHead(const StoryScript::Conversation& script, parlivo::Conversation& record) {
    auto& fields = record.fields;
    Field::setValue(fields, "Kind", std::string(script.isBark ? "Bark" : "Talk"));
    std::vector<std::string> conditions;
    if (!script.after.empty()) conditions.push_back(ScriptCondition::questIsDone(script.after));
    if (!script.until.empty())
        conditions.push_back("not (" + ScriptCondition::questIsDone(script.until) + ")");
    if (!conditions.empty()) Field::setValue(fields, "Condition", Text::join(conditions, " and "));
    if (!script.event.empty()) Field::setValue(fields, "Event", script.event);
    if (!script.place.empty()) Field::setValue(fields, "Place", script.place);
    if (script.isByNight) Field::setValue(fields, "By Night", *script.isByNight);
    if (script.minute) Field::setValue(fields, "Minute", *script.minute);
    if (!script.quest.empty()) Field::setValue(fields, "Quest State", stateOf(script.moment));
}

}

void DayBuilder::build(StoryScript script, const Texts& russian, std::vector<StoryScript::Problem>& problems,
                       DialogueDatabase& database) {
    auto isChoice = [](auto& quest) { return quest.states.size() > 1; };
    auto firstChoice = std::ranges::find_if(script.quests, isChoice);
    for (auto& quest : script.quests)
        addBuild(quest,
                 script.day == 1 && firstChoice != script.quests.end() && quest.name == firstChoice->name,
                 script);
    for (auto& quest : script.quests) announce(quest, script);
    frameDay(script);
    for (auto& conversation : script.conversations) cutInTheDark(conversation);
    addPeople(russian, database);
    std::string name = script.fileName();
    if (script.day) {
        auto day = addRecord(database.locations, script.day, name);
        setText(day->fields, "Title", script.dayName, "day." + std::to_string(script.day), russian);
        static constexpr const char* rewards[] = {"reward_day_glove", "reward_day_cross",
                                                  "reward_day_hammer"};
        day->rewardProduct =
            script.day == 1 ? "reward_day" : rewards[script.day % 3]; // gold; later with a tool
    }
    database.emphasisSettings[0] = {.color = *Colour::parse("#b3431e"), .bold = true};

    for (auto& quest : script.quests) addQuest(quest, script.day, russian, database);
    std::set<std::string> variables;
    for (auto& mention : script.mentions)
        if (mention.kind == StoryScript::Mention::Kind::Remembered && variables.insert(mention.name).second)
            addRecord(database.variables, StringTools::idOf(mention.name), mention.name)->setInitialValue("");
    for (auto& conversation : script.conversations) {
        auto record = ConversationBuilder(conversation, russian, problems).build();
        addHead(conversation, *record);
        Field::setValue(record->fields, "Description", name + ".talk");
        database.conversations.push_back(record);
    }
}

}
