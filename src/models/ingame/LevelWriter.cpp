/*
 * Brings the text of a level in line with a board and leaves the lines that still hold as they
 * were written. Each pass reads the text into an old board, has LevelWords say both boards, and
 * gives the page new lines or pictures where the words differ. The finished text is then read
 * again and compared with the wanted board. If there is a mistake in errors at the end, the caller
 * gets an empty text.
 */
#include "models/ingame/LevelWriter.h"

#include "engine/base/Text.h"

namespace game {

namespace {

using Lines = LevelWords::Lines;

// What a text with mistakes says may make no sense: then it says nothing.
template<class Say> auto sayOr(const Say& say, decltype(say()) nothing) {
    try {
        return say();
    } catch (const Error&) {
        return nothing;
    }
}

// The lines as they stand wherever they say what they said before.
Lines keepSame(const Lines& written, const Lines& before, const Lines& now) {
    // Without one value for each written line nothing tells which line said what, so the new
    // values replace them.
    if (written.size() != before.size()) return now;
    Lines lines = now;
    size_t most = std::min(before.size(), now.size()), same = 0;
    for (; same < most && before[same] == now[same]; ++same) lines[same] = written[same];
    // Lines that agree at the end keep their writing too. With a, b, c before and a, x, c now, the
    // loop above keeps a, this one keeps c, and x is new. The bound most - same stops a line from
    // serving both ends.
    for (size_t i = 1; i <= most - same && before[before.size() - i] == now[now.size() - i]; ++i)
        lines[now.size() - i] = written[written.size() - i];
    return lines;
}

}

namespace {

// Where the bears of each size may hide. The text doesn't say it: it follows from the ground.
std::multiset<std::tuple<int, int, std::set<std::pair<int, int>>>> hidingPlaces(const InGameModel& level) {
    std::multiset<std::tuple<int, int, std::set<std::pair<int, int>>>> all;
    for (auto& area : level.bearAreas) {
        std::set<std::pair<int, int>> places;
        for (size_t i = 0; i < std::min(area.allowedCols.size(), area.allowedRows.size()); ++i)
            places.insert({area.allowedCols[i], area.allowedRows[i]});
        if (!places.empty()) all.insert({area.bearWidth, area.bearHeight, places});
    }
    return all;
}

}

std::string LevelWriter::write(std::string_view oldText, std::vector<LevelText::Problem>& errors) {
    constexpr int most = 5; // a changed line may alter what others say: where new positions are, for one
    try {
        LevelPage page(oldText);
        // Comes before the passes because they write the goals in the order board_ has them.
        orderGoals(page.text());
        for (int i = 0; i < most && change(page); ++i) {
        }
        std::string text = page.text();
        check(text, errors);
        std::vector<LevelText::Problem> told;
        // Hiding places are refused when they differ both from what the new text gives and from
        // what the old one gave. The mistakes of these readings go into told and are dropped.
        auto places = hidingPlaces(board_);
        if (!places.empty() && places != hidingPlaces(*LevelText::readAnyway(text, told).level) &&
            places !=
                hidingPlaces(*LevelText::readAnyway(oldText, told).level)) // nobody has looked after them
            errors.push_back({0, "a level's text has no word for where bears may hide"});
        return errors.empty() ? text : "";
    } catch (const Error& error) {
        errors.push_back({0, error.what()});
        return "";
    }
}

// A stored board has its goals grouped by their kinds: where they are the old ones otherwise, they keep their order.
void LevelWriter::orderGoals(const std::string& oldText) {
    std::vector<LevelText::Problem> mistakes;
    auto [old, own] = LevelText::readAnyway(oldText, mistakes);
    LevelNames names(*old, own);
    LevelWords before(*old, names), now(board_, names);
    Lines order;
    for (auto& goal : old->winConditionModels)
        order.push_back(sayOr([&] { return before.goalName(*goal); }, std::string()));
    auto goals = board_.winConditionModels;
    // Goals the old text lacks get the index order.size() and go to the end. The sort is stable,
    // so they and goals of the same name stay as the board has them.
    std::ranges::stable_sort(
        goals, {}, [&](auto& goal) { return std::ranges::find(order, now.goalName(*goal)) - order.begin(); });
    auto grouped = [&](auto& list) {
        auto groups = list;
        std::ranges::stable_sort(groups, {}, [](auto& goal) { return goal->type; });
        return groups;
    };
    // The old order is taken if grouping it by type gives back the board's own list. A board with
    // a of type 1, then b of type 2, may become b, a; two goals of one type that swapped places
    // stay swapped, since that is a real change.
    if (grouped(goals) == grouped(board_.winConditionModels)) board_.winConditionModels = goals;
}

bool LevelWriter::change(LevelPage& page) const {
    IntVector2 size{board_.gridWidth, board_.gridHeight};
    // Taken before setSize, so that a new size alone counts as a change.
    std::string text = page.text();
    if (page.size() != size) page.setSize(size);
    std::vector<LevelText::Problem> mistakes;
    auto [old, own] = LevelText::readAnyway(page.text(), mistakes);
    std::set<std::string> wrong;
    for (auto& mistake : mistakes) wrong.insert(page.nameOf(mistake.line));

    LevelNames names(*old, own);
    LevelWords before(*old, names), now(board_, names);
    for (const std::string& kind : LevelWords::kinds()) {
        // Where the old board can't be said, "?" stands for it and differs from the new lines, so
        // they get written. An Error for the new board isn't caught here and ends write.
        Lines said = now.say(kind), was = sayOr([&] { return before.say(kind); }, Lines{"?"});
        // The board read from a line with a mistake needn't show what the line says, so the whole
        // kind is written anew.
        if (wrong.contains(kind))
            page.setValues(kind, said);
        else if (said != was)
            page.setValues(kind, keepSame(page.values(kind), was, said));
    }
    changePictures(page, before, now);
    // Has to follow the kinds and pictures, because saying them can add names that need element
    // lines.
    if (auto elements = page.values("element"); !names.added().empty()) {
        elements.insert(elements.end(), names.added().begin(), names.added().end());
        page.setValues("element", elements);
    }
    return page.text() != text;
}

void LevelWriter::changePictures(LevelPage& page, LevelWords& before, LevelWords& now) const {
    using enum LevelPage::Picture;
    for (auto& [place, position] : before.places())
        if (!now.places().contains(place)) page.remove(place);
    for (auto& [place, position] : now.places()) {
        bool isNew = !before.places().contains(place);
        auto blocks = now.blocksAt(place), ground = now.groundAt(place);
        // A new place gets its stack even if that is empty, and before isn't asked about a place
        // it doesn't have.
        if (isNew || before.blocksAt(place) != blocks) page.setStack(board, place, blocks);
        if (isNew ? !ground.empty() : before.groundAt(place) != ground)
            page.setStack(LevelPage::Picture::ground, place, ground);
    }
}

void LevelWriter::check(const std::string& text, std::vector<LevelText::Problem>& errors) const {
    if (!LevelText::read(text, errors)) return;
    auto [again, own] = LevelText::readAnyway(text, errors);
    LevelNames names(*again, own);
    LevelWords written(*again, names), wanted(board_, names);
    auto refuse = [&](const std::string& what) {
        errors.push_back({0, "a level's text can't say this: " + what});
    };
    for (const std::string& kind : LevelWords::kinds())
        if (auto said = wanted.say(kind); written.say(kind) != said)
            refuse(kind + ": " + Text::join(said, "; "));
    // With equal counts, finding each wanted place below proves that the shapes are the same.
    if (written.places().size() != wanted.places().size()) return refuse("the shape of the board");
    for (auto& [place, position] : wanted.places())
        if (!written.places().contains(place) || written.blocksAt(place) != wanted.blocksAt(place) ||
            written.groundAt(place) != wanted.groundAt(place))
            return refuse(Text::format("what stands in column {0}, row {1}", place.x + 1, place.y + 1));
}

}
