/*
 * Turns one conversation of the story script into dialogue entries joined by links. add() walks
 * the steps with the entries after which the next one follows, comes back to itself for the
 * branches of questions and conditions, and returns the entries from which the story goes on. On
 * the way the builder carries what holds at that point: moods, pictures, a hidden window, a thing
 * being held. Jumps are linked once all entries exist, and the ways are checked last, as that
 * needs every link. Mistakes in the script are reported with their row.
 */
#include "dialogue/script/ConversationBuilder.h"

#include "core/util/StringTools.h"
#include "dialogue/script/ConversationWays.h"
#include "dialogue/script/ScriptWords.h"
#include "engine/base/Text.h"

namespace game {

using parlivo::DialogueEntry;
using parlivo::Field;
using StepKind = ScriptStep::Kind;

namespace {

constexpr int idsPerLine = 100;
constexpr float secondsOfPictureAlone = 2;

void setActor(DialogueEntry& entry, const std::string& title, int id) {
    Field::setValue(entry.fields, title, std::to_string(id), parlivo::FieldType::Actor);
}

void addSequence(DialogueEntry& entry, const std::string& command) {
    const std::string& known = Field::lookupValue(entry.fields, "Sequence");
    Field::setValue(entry.fields, "Sequence", known.empty() ? command : known + "; " + command);
}

}

ConversationBuilder::ConversationBuilder(const StoryScript::Conversation& script, const Texts& russian,
                                         std::vector<StoryScript::Problem>& problems)
    : script_(script), russian_(russian), problems_(problems) {
    // Gathered by row before anything is built, because stand() and keyAfter() look ahead to lines
    // that have no entry yet.
    StoryScript::eachStep(script.steps, [&](const ScriptStep& step) {
        if (step.number) numbers_[step.row] = step.number;
        if (step.speaker) speakers_[step.row] = step.speaker;
    });
}

// "{gold}" becomes "[var=gold]", and "*now*" becomes "[em1]now[/em1]". Stars open and close in
// turn, so they must come in pairs.
std::string ConversationBuilder::withTags(const std::string& text) {
    std::string result = Text::replace(Text::replace(text, "{", "[var="), "}", "]");
    for (bool isOpen = false; result.find('*') != result.npos; isOpen = !isOpen)
        result.replace(result.find('*'), 1, isOpen ? "[/em1]" : "[em1]");
    return result;
}

// To be called once per builder: only conversation_ is made anew, while rows_, ends_ and the moods
// would still hold what the first run left.
std::shared_ptr<parlivo::Conversation> ConversationBuilder::build() {
    conversation_ = std::make_shared<parlivo::Conversation>();
    conversation_->id = StringTools::idOf(script_.name);
    Entry start = makeEntry(DialogueEntry::startId, script_.row);
    start->isRoot = true;
    start->dialogueUIMode = parlivo::DialogueUIMode::hiddenFull;
    Field::setValue(start->fields, "Title", std::string("START"));
    Field::setValue(start->fields, "Sequence", std::string("None()"));
    for (auto& end : add(script_.steps, {start})) ends_.insert(end->id);
    followJumps();
    checkWays();

    auto& fields = conversation_->fields;
    // The two sides are the first speaker in the script and the first one after that who is
    // somebody else. If there is no other, the player is the second.
    int first = speakers_.empty() ? 0 : speakers_.begin()->second;
    auto other = std::ranges::find_if(speakers_, [&](auto& one) { return one.second != first; });
    int second = other == speakers_.end() ? ScriptWords::player : other->second;
    Field::setValue(fields, "Title", script_.name);
    Field::setValue(fields, "Actor", std::to_string(first), parlivo::FieldType::Actor);
    Field::setValue(fields, "Conversant", std::to_string(second), parlivo::FieldType::Actor);
    conversation_->questName = script_.quest;
    conversation_->migrateToFields();
    return conversation_;
}

ConversationBuilder::Entry ConversationBuilder::makeEntry(int id, int row) {
    auto entry = std::make_shared<DialogueEntry>();
    entry->id = id;
    entry->conversationID = conversation_->id;
    entry->canBeInterrupted = true;
    entry->useBarkUI = script_.isBark;
    if (script_.isBark) entry->actorPosition = parlivo::ActorPosition::Bark;
    entry->canvasRect.y = float(row);
    conversation_->dialogueEntries.push_back(entry);
    rows_[id] = row;
    return entry;
}

int ConversationBuilder::freeId(int row) {
    int id = lastNumber_ * idsPerLine + 1;
    while (rows_.contains(id)) ++id;
    if (id % idsPerLine == 0) error(row, "there are too many directions after one line");
    return id;
}

void ConversationBuilder::link(const Entries& from, int conversation, int entry) {
    for (auto& one : from)
        one->outgoingLinks.push_back({.originConversationID = conversation_->id,
                                      .originDialogueID = one->id,
                                      .destinationConversationID = conversation,
                                      .destinationDialogueID = entry});
}

// Gives the entries after which it goes on.
ConversationBuilder::Entries ConversationBuilder::add(const Steps& steps, Entries from) {
    for (size_t i = 0; i < steps.size(); ++i) {
        const ScriptStep& step = steps[i];
        switch (step.kind) {
        case StepKind::Answer: {
            // Answers in a row make up one question. Afterwards i stands on the last of them,
            // since the loop itself steps on.
            size_t end = i;
            while (end < steps.size() && steps[end].kind == StepKind::Answer) ++end;
            from = addQuestion({&steps[i], end - i}, from);
            i = end - 1;
            break;
        }
        case StepKind::Condition:
            from = addCondition(step, from);
            break;
        case StepKind::Jump:
            addJump(step, from);
            // Nothing follows a jump by itself. A step behind it gets no link from here, and
            // checkWays() reports it unless something else leads to it.
            from.clear();
            break;
        default:
            from = {addEntry(step, from)};
        }
    }
    return from;
}

ConversationBuilder::Entry ConversationBuilder::addEntry(const ScriptStep& step, const Entries& from) {
    if (step.number) lastNumber_ = step.number;
    Entry entry = makeEntry(step.number ? step.number * idsPerLine : freeId(step.row), step.row);
    // pictures_ holds the entries after which a picture is still up. A direction that doesn't show
    // the island leaves it there and joins the set; whatever else follows begins with "SetBack()",
    // which must come before the commands that direct() or say() append.
    bool followsPicture = std::ranges::any_of(from, [&](auto& one) { return pictures_.contains(one->id); });
    bool isBeforePicture = step.kind == StepKind::Direction && !step.showsIsland; // a silence, or a sound
    if (followsPicture && isBeforePicture)
        pictures_.insert(entry->id);
    else if (followsPicture)
        addSequence(*entry, "SetBack()");
    if (step.kind == StepKind::Direction)
        direct(step, *entry, followsPicture && isBeforePicture);
    else
        say(step, *entry);
    link(from, conversation_->id, entry->id);
    return entry;
}

// An entry that only lets what was remembered before it count for the conditions behind it.
ConversationBuilder::Entry ConversationBuilder::addSilent(int row, const Entries& from) {
    Entry entry = makeEntry(freeId(row), row);
    if (isHidden_) entry->dialogueUIMode = parlivo::DialogueUIMode::hiddenFull;
    addSequence(*entry, "None()");
    link(from, conversation_->id, entry->id);
    return entry;
}

namespace {

// The player has read the last line, and the next one is a while away.
bool isSilence(const ScriptStep& step) {
    constexpr double shortest = 0.6; // seconds
    if (step.isMeanwhile) return false;
    if (step.text.starts_with("Sound(")) return true;
    // "Delay(0.8)" gives 0.8 and is a silence, "Delay(0.5)" isn't. A number that can't be read
    // counts as 0.
    return step.text.starts_with("Delay(") &&
           Text::parse<double>(step.text.substr(6, step.text.size() - 7)).value_or(0) > shortest;
}

}

void ConversationBuilder::direct(const ScriptStep& step, DialogueEntry& entry, bool isBelowPicture) {
    std::string command = Text::replace(step.text, "{0}", keyAfter(step.row));
    Field::setValue(entry.fields, "Title", step.title);
    addSequence(entry, command + (step.isMeanwhile ? "#1" : ""));
    // Once set, isHidden_ lasts over the following directions until somebody speaks, an answer
    // begins or a thing is shown.
    if (step.showsIsland && !step.isMeanwhile) isHidden_ = true;
    if (isSilence(step) && !isBelowPicture && !isHolding_) isHidden_ = true;
    // Comes after the two lines above so that showing a thing wins over hiding. Until "HideThing",
    // silences leave the window as it is.
    if (command.starts_with("ShowThing")) isHidden_ = false, isHolding_ = true;
    if (command.starts_with("HideThing")) isHolding_ = false;
    if (isHidden_) entry.dialogueUIMode = parlivo::DialogueUIMode::hiddenFull;
    if (step.remembers) remembering_.insert(entry.id);
    int actor = script_.isBark ? step.performer : staging_.lastSpeaker();
    if (actor) setActor(entry, "Actor", actor);
    if (command.starts_with("Leaves(")) staging_.leave(step.performer);
}

void ConversationBuilder::say(const ScriptStep& step, DialogueEntry& entry) {
    isHidden_ = false;
    std::string tags;
    if (step.kind == StepKind::Line) {
        // A mood lasts until the speaker's next line that names one, and everybody starts with 1.
        // It is a reference, so a new mood is kept for later lines. Below zero, join() found
        // different moods on the ways to this line; the tag then falls back to 1.
        int& mood = moods_.try_emplace(step.speaker, 1).first->second;
        if (step.mood) mood = step.mood;
        const char* name = step.speaker ? ScriptWords::people[step.speaker - 1].name : "";
        if (mood < 0) error(step.row, std::string(name) + "'s mood depends on the way here: write it down");
        tags = "[pic=" + std::to_string(std::max(1, mood)) + "]";
        stand(step.speaker, entry);
        entry.showPers = true;
        if (step.speaker && !step.gesture.empty()) {
            std::string person = ScriptWords::people[step.speaker - 1].id,
                        move = ScriptWords::moveOf(step.gesture);
            if (move == "shake") move = "shake_head";
            addSequence(entry, script_.isBark ? "Action(" + person + "," + move + ")"
                                              : "Gesture(" + person + "," + step.gesture + ")");
        }
    } else {
        Field::setValue(entry.fields, "Picture", step.picture);
        entry.customView = step.kind == StepKind::Postcard;
        if (step.kind == StepKind::Picture) {
            entry.showPers = false;
            entry.subtitleDelay = secondsOfPictureAlone;
            addSequence(entry, "SetBack(" + step.picture + ")");
            pictures_.insert(entry.id);
        }
    }
    if (!step.command.empty()) addSequence(entry, step.command);
    write(step, tags, entry);
}

void ConversationBuilder::write(const ScriptStep& step, const std::string& tags, DialogueEntry& entry) {
    Field::setValue(entry.fields, "Dialogue Text", tags + withTags(step.text));
    auto translation = russian_.find(script_.name + "." + std::to_string(step.number));
    if (translation != russian_.end())
        Field::setValue(entry.fields, "Dialogue Text ru", tags + withTags(translation->second));
}

// Looks ahead by rows, not along the links, for the next line of somebody else, so that staging_
// can choose the listener; 0 tells it that nobody else follows. The entry must already be in
// rows_.
void ConversationBuilder::stand(int speaker, DialogueEntry& entry) {
    auto next = speakers_.upper_bound(rows_.at(entry.id));
    while (next != speakers_.end() && next->second == speaker) ++next;
    auto place = staging_.speak(speaker, next == speakers_.end() ? 0 : next->second);
    using parlivo::ActorPosition;
    setActor(entry, "Actor", speaker);
    setActor(entry, "Conversant", place.listener);
    if (!script_.isBark) entry.actorPosition = place.isLeft ? ActorPosition::Left : ActorPosition::Right;
}

ConversationBuilder::Entries ConversationBuilder::addQuestion(std::span<const ScriptStep> answers,
                                                              const Entries& from) {
    int row = answers[0].row;
    auto isFree = [](auto& answer) { return !answer.price; };
    if (script_.isBark) error(row, "nobody can answer a bark");
    if (answers.size() < 2 || answers.size() > 3) error(row, "a question has two or three answers");
    if (std::ranges::none_of(answers, isFree)) error(row, "one of the answers must be free");
    // A condition with an empty branch ends in its own group entry, which has no speaker, so
    // groups are let through.
    for (auto& one : from)
        if (!speakers_.contains(rows_.at(one->id)) && !one->isGroup)
            error(row, "answers follow something that somebody says");

    Entries entries, ends;
    // All answers get their entries before any of their steps are built, because addTooPoor()
    // leads back to every one of them.
    for (auto& answer : answers) {
        Entry entry = makeEntry(answer.number * idsPerLine, answer.row);
        entry->price = answer.price;
        entry->actorPosition = parlivo::ActorPosition::Response;
        setActor(*entry, "Actor", ScriptWords::player);
        Field::setValue(entry->fields, "Sequence", std::string("None()"));
        write(answer, "", *entry);
        link(from, conversation_->id, entry->id);
        entries.push_back(entry);
    }
    // Each answer starts from the moods before the question. Only those answers that go on count
    // for the moods after it; one that ends in a jump has no say. If none goes on, the old moods
    // stay.
    Moods before = moods_;
    std::optional<Moods> after;
    for (size_t i = 0; i < answers.size(); ++i) {
        moods_ = before;
        isHidden_ = false;
        lastNumber_ = answers[i].number;
        Entries last = add(answers[i].steps, {entries[i]});
        ends.insert(ends.end(), last.begin(), last.end());
        if (!last.empty()) after = after ? join(*after, moods_) : moods_;
        moods_ = before;
        addTooPoor(answers[i], entries[i], entries);
    }
    moods_ = after.value_or(before);
    return ends;
}

// What happens when the gold isn't enough: the answer's other steps run, then the same answers are
// offered again. The link needs one entry to lead to, and that is the first one made here. A jump
// would make none and a condition makes two, so a silent entry goes ahead of such beginnings.
void ConversationBuilder::addTooPoor(const ScriptStep& answer, const Entry& entry, const Entries& answers) {
    if (answer.others.empty()) return;
    bool startsPlainly =
        answer.others[0].kind < StepKind::Answer || answer.others[0].kind == StepKind::Direction;
    size_t count = conversation_->dialogueEntries.size();
    Entries from;
    if (!startsPlainly) from = {addSilent(answer.row, {})};
    Entries last = add(answer.others, from);
    const Entry& first = conversation_->dialogueEntries[count];
    entry->notEnoughGoldLink = {.originConversationID = conversation_->id,
                                .originDialogueID = entry->id,
                                .destinationConversationID = conversation_->id,
                                .destinationDialogueID = first->id};
    for (auto& again : answers) link(last, conversation_->id, again->id);
}

ConversationBuilder::Entries ConversationBuilder::addCondition(const ScriptStep& step, Entries from) {
    if (std::ranges::any_of(from, [&](auto& one) { return remembering_.contains(one->id); }))
        from = {addSilent(step.row, from)};
    Entry ways[2];
    for (bool holds : {true, false}) {
        Entry& way = ways[holds] = makeEntry(freeId(step.row), step.row);
        way->isGroup = true;
        // The brackets keep a condition such as "a or b" whole when it is turned round.
        way->conditionsString = holds ? step.text : "not (" + step.text + ")";
        link(from, conversation_->id, way->id);
    }
    Moods before = moods_;
    bool wasHidden = isHidden_;
    Entries ends = add(step.steps, {ways[true]});
    Moods then = std::exchange(moods_, before);
    bool isHiddenThen = std::exchange(isHidden_, wasHidden), goesOnThen = !ends.empty();
    Entries others = add(step.others, {ways[false]});
    ends.insert(ends.end(), others.begin(), others.end());
    // If only one branch goes on, its moods count; if both do, they are joined. When the first
    // goes on, the window stays hidden only if both branches left it so.
    if (goesOnThen) {
        moods_ = others.empty() ? then : join(then, moods_);
        isHidden_ = isHidden_ && isHiddenThen;
    }
    return ends;
}

// A speaker missing on one side counts as mood 1 there. Mood 3 on both sides stays 3; 3 against 4,
// or 3 against nothing, gives -1, which say() reports unless the line names a mood. The second
// loop finds those that only the first side knows.
ConversationBuilder::Moods ConversationBuilder::join(const Moods& a, const Moods& b) {
    Moods both = a;
    for (auto& [speaker, mood] : b) {
        int& known = both.try_emplace(speaker, 1).first->second;
        if (known != mood) known = -1;
    }
    for (auto& [speaker, mood] : a)
        if (!b.contains(speaker) && mood != 1) both[speaker] = -1;
    return both;
}

// "end" and the name of another conversation both finish this one, so their entries go into ends_.
// A number may point to a line further down, so it waits for followJumps().
void ConversationBuilder::addJump(const ScriptStep& step, const Entries& from) {
    if (step.text == "end") {
        for (auto& one : from) ends_.insert(one->id);
    } else if (auto number = Text::parse<int>(step.text)) {
        jumps_.push_back({from, *number, step.row});
    } else {
        for (auto& one : from) ends_.insert(one->id);
        link(from, StringTools::idOf(step.text), DialogueEntry::startId);
    }
}

void ConversationBuilder::followJumps() {
    for (auto& [from, number, row] : jumps_) {
        if (rows_.contains(number * idsPerLine)) {
            link(from, conversation_->id, number * idsPerLine);
        } else {
            error(row, "there is no line " + std::to_string(number) + " in " + script_.name);
            // Counts as an end, so that the missing line isn't reported a second time as a
            // conversation without one.
            for (auto& one : from) ends_.insert(one->id);
        }
    }
}

// A row is told only once that nothing leads to it, though it may have several entries, as a
// condition does. Endlessness is reported for a single numbered line, since all lines that run
// into the same circle would share the fault.
void ConversationBuilder::checkWays() {
    ConversationWays ways(*conversation_, ends_);
    std::set<int> told;
    bool isEndless = false;
    for (auto& [id, row] : rows_) {
        if (!ways.reached.contains(id)) {
            if (told.insert(row).second) error(row, "nothing leads here");
        } else if (!ways.ending.contains(id) && numbers_.contains(row) && !std::exchange(isEndless, true)) {
            error(row, "from here the conversation never ends");
        }
    }
}

// The line that comes next in the script names a gift.
std::string ConversationBuilder::keyAfter(int row) const {
    auto next = numbers_.upper_bound(row);
    return script_.name + "." + (next == numbers_.end() ? "end" : std::to_string(next->second));
}

}
