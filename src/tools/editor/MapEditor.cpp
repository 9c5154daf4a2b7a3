/*
 * Turns strokes, typing and buttons into changes of the desk's one draft, and redraws board, text,
 * marks and notices from that draft. A change notes the draft's text, alters the draft and hands
 * the earlier text to onChange(), which compares the two and refreshes the screen; when the change
 * is complete, the new text goes to the file's keep(). Operations that change or switch the level
 * give up while a question is open or a level is being moved. Saving, adding and moving end in
 * callbacks, so what these need later is captured by value.
 */
#include "tools/editor/MapEditor.h"

#include "app/GameSceneLoader.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/ingame/LevelImporter.h"

namespace game {

DESCRIBE(MapEditor) {
    using T = MapEditor;
    d.base<Scriptlet>();
    d.field("board", &T::board);
    d.field("palette", &T::palette);
    d.field("text", &T::text);
    d.field("find", &T::find);
    d.field("findHint", &T::findHint);
    d.field("number", &T::number);
    d.field("title", &T::title);
    d.field("ware", &T::ware);
    d.field("notice", &T::notice);
    d.field("hardness", &T::hardness);
    d.field("wide", &T::wide);
    d.field("high", &T::high);
    d.field("tools", &T::tools);
    d.field("flat", &T::flat);
    d.field("flatOn", &T::flatOn);
    d.field("question", &T::question);
    d.call("Leave", &T::leave);
    d.call("OpenNext", &T::openNext);
    d.call("OpenPrevious", &T::openPrevious);
    d.call("AddLevel", &T::addLevel);
    d.call("MoveLevel", &T::moveLevel);
    d.call("Undo", &T::undo);
    d.call("Redo", &T::redo);
    d.call("Save", &T::save);
    d.call("Play", &T::play);
    d.call("Use", &T::use);
    d.call("Resize", &T::resize);
}

namespace {

constexpr const char *paintedLine = "#ffe9a0", *paintedSign = "#ffc22e", *wrongLine = "#ffd9d2",
                     *wrongSign = "#ff9d9a";

// Lines that this text has and the other hadn't, with the letters that differ.
std::map<size_t, TextArea::Mark> difference(const std::string& before, const std::string& now) {
    auto old = Text::split(before, "\n"), lines = Text::split(now, "\n");
    size_t first = 0, last = 0; // so many alike at both ends
    size_t most = std::min(old.size(), lines.size());
    while (first < most && old[first] == lines[first]) ++first;
    while (last < most - first && old[old.size() - 1 - last] == lines[lines.size() - 1 - last]) ++last;
    std::map<size_t, TextArea::Mark> marks;
    for (size_t i = first; i + last < lines.size(); ++i) {
        size_t fromEnd = lines.size() - i;
        auto* partner = fromEnd <= old.size() ? &old[old.size() - fromEnd] : nullptr;
        if (partner && *partner == lines[i]) continue;
        // Single letters are marked only if both lines are equally long, because one inserted
        // letter would make all that follow it differ. Otherwise the mark has no letters and
        // stands for the line.
        auto& mark = marks[i] = {*Colour::parse(paintedLine), *Colour::parse(paintedSign)};
        for (size_t letter = 0; partner && partner->size() == lines[i].size() && letter < lines[i].size();
             ++letter)
            if ((*partner)[letter] != lines[i][letter]) mark.letters.insert(letter);
    }
    return marks;
}

// Which line of the text draws which row of the board, by its number from 0.
std::map<size_t, int> rowsOfBoard(const std::vector<std::string>& lines) {
    auto start = std::ranges::find_if(lines, [](auto& line) { return line.starts_with("board:"); });
    std::vector<size_t> rows;
    // Without a "board:" line `start` is the end already and mustn't be advanced, hence the check
    // before the step. The board's rows are the indented lines right below it; the first line
    // without a blank in front ends them.
    for (auto line = start; line != lines.end() && ++line != lines.end() && line->starts_with(" ");)
        rows.push_back(size_t(line - lines.begin()));
    std::map<size_t, int> found;
    for (size_t i = 0; i < rows.size(); ++i) found[rows[i]] = int(rows.size() - 1 - i);
    return found;
}

// What decides how a level plays.
std::string playedPart(const std::string& text) {
    // Empty lines, notes and the lines listed below are left out, and the rest is trimmed, so two
    // texts that differ only in these compare as equal.
    std::string part;
    for (const std::string& line : Text::split(text, "\n")) {
        auto isOf = [&](const char* start) { return line.starts_with(start); };
        if (!line.empty() && std::ranges::none_of(std::array{"#", "name:", "band:", "gold:", "hint:"}, isOf))
            part += Text::trim(Text::split(line, " #")[0]) + "\n";
    }
    return part;
}

std::string valueOf(const std::vector<std::string>& lines, const std::string& name) {
    // The first line of that name counts, and a "#" ends the value: "name: Lake # new" gives
    // "Lake". A missing line gives "", just like an empty value.
    for (const std::string& line : lines)
        if (line.starts_with(name + ":"))
            return Text::trim(Text::split(line.substr(name.size() + 1), "#")[0]);
    return "";
}

}

void MapEditor::onStart() {
    desk_ = ComponentProvider::registerInSingleScope<EditorDesk>();
    board->onBegin.add({this, &MapEditor::begin});
    board->onMove.add({this, &MapEditor::move});
    board->onEnd.add({this, &MapEditor::end});
    text->onChange.add({this, &MapEditor::type});
    find->onChange.add({this, [this](const std::string& part) { palette->search(part); }});
    palette->onChoose.add({this, [this](const std::string& ware) {
                               // Pick takes over what lies on the board, so a ware chosen from the
                               // palette needs a way that paints.
                               if (desk_->brush.way == BoardBrush::Way::Pick) use("Brush");
                               desk_->brush.choose(ware);
                           }});
    palette->showChosen(desk_->brush.ware());
    showTools();
    // The desk can hold a level already when this scene starts; that one is shown again, with its
    // draft, instead of the first level.
    if (desk_->hasLevel())
        showLevel();
    else
        open(EditorDesk::firstLevel);
}

void MapEditor::open(int level) {
    if (isHeld()) return;
    if (!desk_->has(level)) return tell(Text::format("There is no level {0}", level));
    // False means that strokes of an earlier run were found. The level is shown before the
    // question comes up, so going on needs no action, and only dropping them opens it anew.
    bool isWhole = desk_->open(level);
    showLevel();
    if (isWhole) return;
    question->ask(desk_->file().name() + " has strokes that weren't saved", {"Go on with them", {}},
                  {"Drop them", {this, &MapEditor::openAnew}});
}

void MapEditor::openAnew() {
    desk_->openAnew();
    showLevel();
}

void MapEditor::openNear(int way) {
    // next() gives 0 where no level follows in that direction.
    if (int level = desk_->next(way)) return open(level);
    tell(way > 0 ? "This is the last one" : "This is the first one");
}

void MapEditor::showLevel() {
    // These marks go by line numbers of the text that was shown before.
    painted_.clear();
    hardness->onOpened();
    // After typing in another level typedAt_ no longer equals this, so type() starts a new step
    // here.
    changedAt_ = 0;
    text->setText(desk_->draft().text());
    text->show(0);
    // Before show(), which may put an error about the whole level into the notice.
    tell("");
    show();
}

void MapEditor::show() {
    auto& draft = desk_->draft();
    auto lines = Text::split(draft.text(), "\n");
    number->text = desk_->title();
    title->text = valueOf(lines, "name");
    wide->text = std::to_string(draft.size().x) + " wide";
    high->text = std::to_string(draft.size().y) + " high";
    board->colours.clear();
    // Words that don't begin with a letter are skipped, and "orange" goes by another name among
    // the blocks: "red orange" gives "redBlock" and "cyanBlock". The cast is needed because
    // std::isalpha() mustn't get a negative number.
    for (const std::string& word : Text::split(valueOf(lines, "colours"), " "))
        if (!word.empty() && std::isalpha(static_cast<unsigned char>(word[0])))
            board->colours.push_back((word == "orange" ? "cyan" : word) + "Block");
    board->board = draft.board();
    showNotes();
    // A copy, so that the marks of errors don't stay in painted_ once the errors are gone.
    Marks marks = painted_;
    showErrors(marks);
    text->marks = marks;
}

void MapEditor::showErrors(Marks& marks) {
    auto lines = Text::split(desk_->draft().text(), "\n");
    auto rows = rowsOfBoard(lines);
    board->wrong.clear();
    std::string general;
    for (auto& [line, reason] : desk_->draft().errors()) {
        IntVector2 place;
        // The reason counts from 1, the board from 0: "(column 3, row 1)" is the place {2, 0}.
        if (size_t at = reason.find("(column "); at != reason.npos) // as InGameModelValidator says it
            if (std::sscanf(reason.c_str() + at, "(column %d, row %d)", &place.x, &place.y) == 2)
                board->wrong.insert(place - IntVector2{1, 1});
        if (line < 1 || size_t(line) > lines.size()) {
            general = reason;
            continue;
        }
        size_t index = size_t(line) - 1;
        // The first reason for a line stays. Marks from difference() carry no note, so an error
        // replaces those.
        if (auto known = marks.find(index); known != marks.end() && !known->second.note.empty()) continue;
        auto& mark = marks[index] = {*Colour::parse(wrongLine), *Colour::parse(wrongSign), {}, reason};
        // A reason that ends in a blank and one single character names the sign that is wrong;
        // then each place of that sign in the line is marked, too.
        size_t blank = reason.rfind(' ');
        if (blank == reason.npos || blank + 2 != reason.size()) continue; // it names no sign
        // Blanks only space the signs out, so the column counts the others: in "  a b Q" the Q is
        // letter 6, but column 2. Lines outside the board get marked letters and no place.
        int column = 0;
        for (size_t i = 0; i < lines[index].size(); ++i) {
            if (lines[index][i] == ' ') continue;
            if (lines[index][i] == reason.back()) {
                mark.letters.insert(i);
                if (rows.contains(index)) board->wrong.insert({column, rows[index]});
            }
            ++column;
        }
    }
    if (!general.empty()) tell(general, true);
}

void MapEditor::begin(IntVector2 place, bool takesOff) {
    if (isHeld()) return;
    // Stays the same until the stroke ends, so that each onChange() on the way marks all that the
    // stroke has changed so far, not just the last step.
    beforeStroke_ = desk_->draft().text();
    desk_->brush.begin(desk_->draft(), place, takesOff);
    showTools(); // a pick gives way to the brush
    palette->showChosen(desk_->brush.ware());
    onChange(beforeStroke_);
}

void MapEditor::move(IntVector2 place) {
    if (!desk_->brush.isAtWork()) return;
    desk_->brush.move(desk_->draft(), place);
    onChange(beforeStroke_);
}

void MapEditor::end() {
    if (!desk_->brush.isAtWork()) return;
    desk_->brush.end(desk_->draft());
    onChange(beforeStroke_);
    // Kept once for the whole stroke, not at each place that the pointer passes.
    desk_->file().keep(desk_->draft().text());
}

// Letters that follow each other soon are taken back together.
void MapEditor::type(const std::string& typed) {
    constexpr double pause = 1; // seconds
    std::string before = desk_->draft().text();
    if (isHeld()) return text->setText(before); // else strokes could go that it asks about
    // The two times are equal only if nothing but typing changed the draft since. Letters at 10.0
    // and 10.6 seconds are one step, and another at 12.0 begins a new one.
    bool goesOn = typedAt_ == changedAt_ && Time::real() - typedAt_ < pause;
    desk_->draft().type(typed, goesOn);
    painted_.clear();
    onChange(before);
    // onChange() has marked the difference, but one's own typing isn't highlighted, so the marks
    // go and the view is drawn once more.
    painted_.clear();
    show();
    // Copied rather than read from the clock again, since goesOn needs the two to be exactly
    // equal.
    typedAt_ = changedAt_;
    desk_->file().keep(desk_->draft().text());
}

void MapEditor::onChange(const std::string& before) {
    std::string now = desk_->draft().text();
    // Both have to match. After typing the text area has the new text already, though the draft
    // differs from `before`; and a stroke can come back to its start while the area still shows a
    // step in between.
    if (now == text->text() && now == before) return;
    tell("");
    painted_ = difference(before, now);
    if (now != text->text()) {
        text->setText(now);
        // The last line that changed comes into view. If lines were only removed there is none,
        // and nothing is scrolled to.
        if (!painted_.empty()) text->show(painted_.rbegin()->first);
    }
    show();
    hardness->onChanged();
    changedAt_ = Time::real();
}

void MapEditor::undo() {
    std::string before = desk_->draft().text();
    if (isHeld() || !desk_->draft().undo()) return;
    onChange(before);
    // When the last stroke is taken back the text is the opened one again, and keep() then deletes
    // the kept copy.
    desk_->file().keep(desk_->draft().text());
}

void MapEditor::redo() {
    std::string before = desk_->draft().text();
    if (isHeld() || !desk_->draft().redo()) return;
    onChange(before);
    desk_->file().keep(desk_->draft().text());
}

void MapEditor::use(const std::string& tool) {
    using Way = BoardBrush::Way;
    auto& brush = desk_->brush;
    // The mirrors are switched one by one and go with each way of painting, while the four ways
    // below replace one another. An unknown name changes nothing.
    if (tool == "Across") brush.mirrorsAcross = !brush.mirrorsAcross;
    if (tool == "Up") brush.mirrorsUp = !brush.mirrorsUp;
    for (auto& [name, way] : {std::pair{"Brush", Way::Brush},
                              {"Rectangle", Way::Rectangle},
                              {"Fill", Way::Fill},
                              {"Pick", Way::Pick}})
        if (tool == name) brush.way = way;
    showTools();
}

void MapEditor::resize(const std::string& how) {
    if (isHeld()) return;
    auto& draft = desk_->draft();
    std::string before = draft.text();
    IntVector2 size = draft.size();
    size.x += how == "Wider" ? 1 : how == "Narrower" ? -1 : 0;
    size.y += how == "Higher" ? 1 : how == "Lower" ? -1 : 0;
    // Makes the new size one step for undo(). The limits of the size are the draft's own matter,
    // so a board that can't grow leaves the text as it was.
    draft.beginStroke();
    draft.setSize(size);
    onChange(before);
    desk_->file().keep(draft.text());
}

void MapEditor::showTools() {
    using Way = BoardBrush::Way;
    auto& brush = desk_->brush;
    for (auto& [name, isOn] : {std::pair{"Brush", brush.way == Way::Brush},
                               {"Rectangle", brush.way == Way::Rectangle},
                               {"Fill", brush.way == Way::Fill},
                               {"Pick", brush.way == Way::Pick},
                               {"Across", brush.mirrorsAcross},
                               {"Up", brush.mirrorsUp}})
        if (auto button = tools->child(std::string_view(name)))
            button->get<Image>()->sprite = isOn ? flatOn : flat;
}

void MapEditor::readKeys() {
    if (Input::keyWentDown(Key::Undo)) undo();
    if (Input::keyWentDown(Key::Redo)) redo();
    if (Input::keyWentDown(Key::Save)) save();
}

void MapEditor::onFrame() {
    readKeys();
    auto& brush = desk_->brush;
    auto pointed = board->pointed();
    board->mirrors = pointed ? brush.mirrored(desk_->draft(), *pointed) : std::vector<IntVector2>();
    board->area = brush.area();
    board->showsGenerators = brush.kind() == "generators";
    // std::exchange() gives the kind of the last frame, so the notes are gathered only when the
    // kind changes. Changes of the draft refresh them through show().
    if (std::exchange(noted_, brush.kind()) != brush.kind()) showNotes();
    findHint->node()->setActive(find->text().empty() && !find->isFocused());
    explain();
    constexpr double patience = 5; // seconds; after 10 a request has failed
    // tell() sets askedAt_ to 0, so this is added once and not in each frame. A late answer still
    // replaces it.
    if (askedAt_ && Time::real() - askedAt_ > patience)
        tell(notice->text + " The editor's server hasn't answered yet", true);
}

void MapEditor::explain() {
    static const std::pair<const char*, const char*> helps[]{
        {"Brush", "Brush: paints each place. The other mouse button takes off what lies on top"},
        {"Rectangle", "Rectangle: drag from corner to corner"},
        {"Fill", "Fill: all that hangs together and is alike"},
        {"Pick", "Pick: takes over all layers of a place"},
        {"Across", "Mirrors each stroke left and right"},
        {"Up", "Mirrors each stroke up and down"}};
    // A tool under the pointer comes first, then a ware of the palette, and else the brush's own
    // ware.
    for (auto& [name, help] : helps)
        if (auto button = tools->child(std::string_view(name)))
            if (auto point = Canvas::toLocal(button, Input::pointer());
                point && button->get<Image>()->contains(*point)) {
                ware->text = help;
                return;
            }
    std::string name = palette->pointed();
    if (name.empty()) name = desk_->brush.ware();
    std::string help = palette->helpOf(name);
    ware->text = name.empty() ? "What was picked" : name + (help.empty() ? "" : ": " + help);
    auto place = board->pointed();
    // The layers of a place are told only for a ware without a help text.
    if (!place || !help.empty()) return;
    auto layers = desk_->draft().pick(*place); // by the names that goals take, too
    auto there = layers.blocks;
    std::ranges::copy(layers.ground, std::back_inserter(there));
    // Counted from 1 for the reader: the place {2, 0} is "3,1". Blocks come before the ground,
    // from the outside in.
    ware->text += Text::format("\nOn {0},{1}: {2}", place->x + 1, place->y + 1,
                               !layers.isThere ? "no position"
                               : there.empty() ? "nothing"
                                               : Text::join(there, " + "));
}

void MapEditor::showNotes() {
    const std::string& kind = desk_->brush.kind();
    board->notes.clear();
    if (!kind.empty() && kind != "wall" && kind != "gravity") board->notes = desk_->draft().marked(kind);
}

void MapEditor::tell(const std::string& words, bool isWrong) {
    // Each notice ends the waiting, so whoever starts a request has to set askedAt_ after calling
    // tell().
    askedAt_ = 0;
    notice->text = words;
    notice->colour = *Colour::parse(isWrong ? "#ff8f98" : "#a9d6f2");
}

bool MapEditor::refusesErrors(const std::string& what) {
    auto& errors = desk_->draft().errors();
    if (errors.empty()) return false;
    // Only the first error is told. Its line counts from 1, and 0 stands for the whole level,
    // which has no line to scroll to.
    tell(what + (errors[0].line ? Text::format("line {0}: ", errors[0].line) : "") + errors[0].text, true);
    if (errors[0].line) text->show(size_t(errors[0].line) - 1);
    return true;
}

void MapEditor::save() {
    if (isHeld() || refusesErrors("Not saved. ")) return;
    auto& file = desk_->file();
    std::string theirs = file.onDisk();
    // Nobody else has changed the file, or it says the same as the draft already: there is nothing
    // to ask.
    if (theirs == file.opened() || theirs == desk_->draft().text()) return store();
    auto keepMine = [this, theirs] {
        // Mine is read first, then theirs becomes the text that counts as opened. accept() also
        // deletes the kept strokes, so mine is kept again in case the saving fails.
        std::string mine = desk_->draft().text();
        desk_->file().accept(theirs);
        desk_->file().keep(mine);
        store();
    };
    question->ask(file.name() + " has changed since you opened it", {"Keep mine", {this, keepMine}},
                  {"Take theirs", {this, &MapEditor::openAnew}});
}

void MapEditor::store() {
    tell("Saving …");
    askedAt_ = Time::real();
    std::string now = text->text(), name = desk_->file().name(), advice;
    // Compared before saving, as opened() is the saved text afterwards. A new hint or name gives
    // no advice, because playedPart() leaves those out.
    if (now.find("\nband:") != now.npos && playedPart(now) != playedPart(desk_->file().opened()))
        advice =
            Text::format(". Renew its band: ./play --headless --bot --bands --levels {0}", desk_->title());
    desk_->save({this, [this, name, advice](const std::string& problem) {
                     problem.empty() ? tell(name + " is saved" + advice)
                                     : tell(name + " isn't saved: " + problem, true);
                 }});
}

void MapEditor::addLevel() {
    if (isHeld()) return;
    tell("Adding a level …");
    askedAt_ = Time::real();
    desk_->addLevel({this, [this](const std::string& problem) {
                         // showLevel() empties the notice through tell(), which ends the waiting
                         // as well.
                         problem.empty() ? showLevel() : tell("No new level: " + problem, true);
                     }});
}

void MapEditor::moveLevel() {
    if (isHeld()) return;
    auto move = [this] {
        // Read when the button is pressed, not when the question comes up. What isn't a number
        // becomes 0, and the desk is left to judge it.
        int target = Text::parse<int>(question->field->text()).value_or(0);
        tell("Moving …");
        desk_->moveTo(target, {this, [this, target](const std::string& problem) {
                                   if (!problem.empty()) return tell("Not moved: " + problem, true);
                                   // Before the notice, which showLevel() would empty.
                                   showLevel();
                                   tell(Text::format("It is level {0} now", target));
                               }});
    };
    question->askForNumber(Text::format("Level {0} becomes level", desk_->file().number),
                           {"Move", {this, move}}, {"Leave it", {}});
}

// It costs no life and changes nothing: see LobbyToInGamePasser::isEditor.
void MapEditor::play() {
    if (isHeld() || refusesErrors("It can't be played. ")) return;
    LobbyToInGamePasser::instance()->isEditor = LobbyToInGamePasser::instance()->doNotCompleteLevel = true;
    GameSceneLoader::hasNoLessons = true;
    // The game gets a copy, so that its moves don't touch the board that the draft has read.
    auto board = desk_->draft().board()->deepClone();
    board->nightModeOn = desk_->boards == LevelImporter::nightFolder;
    GameSceneLoader::ownBoard = board;
    if (!D::i<IGameSceneLoader>()->loadLevel(desk_->model(), false)) tell("It can't be played now", true);
}

void MapEditor::leave() { Device::quit(); }

}
