/*
 * Splits a level's text into lines, labels them with the name they belong to, and edits just the
 * characters that change. Named values go through linesOf, valueOf and setValue; the pictures go
 * through rowsOf, signsOf, signAt and setSign. Nothing but the lines is stored: sizes, signs and
 * the legend are worked out from them at each call. So line indexes hold only until the next
 * insert or erase and have to be looked up again after it.
 */
#include "models/ingame/LevelPage.h"

#include "engine/base/Text.h"
#include "models/ingame/LevelLines.h"

namespace game {

namespace {

// In the order of Picture, whose value is the index here.
constexpr const char* pictureNames[]{"board", "ground"};

// In which order a level usually says what.
const std::vector<std::string> usualOrder{
    "for",        "name",      "moves",        "seconds",    "tnt",     "gold",      "attempts",
    "adaptivity", "threshold", "throughHoles", "limitGoals", "sectors", "teleport",  "generators",
    "goals",      "band",      "hint",         "spawn",      "noSpawn", "noShuffle", "colours",
    "net",        "gravity",   "wall",         "tunnel",     "belt",    "crabs",     "event",
    "queue",      "element",   "legend",       "surprise",   "bears",   "board",     "ground"};

// An unknown name gets the length of the list as its turn, so it comes after the known ones.
size_t turnOf(const std::string& name) {
    return size_t(std::ranges::find(usualOrder, name) - usualOrder.begin());
}

const std::map<char, LevelSigns::Stack>& usualSigns(LevelPage::Picture picture) {
    return picture == LevelPage::Picture::board ? LevelSigns::board : LevelSigns::ground;
}

bool isBlank(char c) { return c == ' ' || c == '\t' || c == '\r'; }

}

// The last name seen is handed on to the next line, so indented rows get the name of the header
// above them. A comment or blank line in between has no name and does not break the picture apart.
LevelPage::LevelPage(std::string_view text) {
    std::string name;
    for (const std::string& line : Text::split(text, "\n")) {
        lines_.push_back(parse(line, name));
        if (!lines_.back().name.empty()) name = lines_.back().name;
    }
}

std::string LevelPage::text() const {
    std::string text;
    for (size_t i = 0; i < lines_.size(); ++i) text += (i ? "\n" : "") + lines_[i].text;
    return text;
}

// A '#' starts a comment only in the first column; an indented one is a sign of a picture. An
// indented line is a row of the name above, and any other line is named by what stands before its
// colon, or by its whole text when it has none.
LevelPage::Line LevelPage::parse(const std::string& text, const std::string& above) {
    if (text.starts_with('#') || endOf(text) == 0) return {text, ""};
    if (isBlank(text[0])) return {text, above, true};
    return {text, Text::trim(text.substr(0, text.find(':')))};
}

size_t LevelPage::endOf(const std::string& text) {
    size_t comment = text.find(" #"), end = text.size();
    // Rows of pictures have no colon, so a '#' sign among them is not taken for a comment. In
    // "moves: 20 # few" the end is 9, just behind the 20.
    if (comment != text.npos && text.find(':') != text.npos) end = comment;
    while (end > 0 && isBlank(text[end - 1])) --end;
    return end;
}

std::string LevelPage::valueOf(const Line& line) {
    size_t colon = line.text.find(':'), end = endOf(line.text);
    // Without a colon find gives npos, which is beyond the end too, so both a missing colon and
    // one inside the comment give an empty value.
    return colon >= end ? "" : Text::trim(line.text.substr(colon + 1, end - colon - 1));
}

void LevelPage::setValue(Line& line, const std::string& value) {
    size_t colon = line.text.find(':');
    // Only what lies between the colon and the end of the value is replaced, so the blanks before
    // a comment survive: "moves: 20  # few" becomes "moves: 25  # few".
    line.text.replace(colon + 1, std::max(endOf(line.text), colon + 1) - colon - 1,
                      value.empty() ? "" : " " + value);
}

std::vector<size_t> LevelPage::linesOf(const std::string& name) const {
    std::vector<size_t> found;
    for (size_t i = 0; i < lines_.size(); ++i)
        if (lines_[i].name == name && !lines_[i].isRow) found.push_back(i);
    return found;
}

std::vector<std::string> LevelPage::values(const std::string& name) const {
    std::vector<std::string> values;
    for (size_t line : linesOf(name)) values.push_back(valueOf(lines_[line]));
    return values;
}

// Keeps the equal values at the start and at the end and touches just the lines between them. From
// a, b, c to a, x, b, c one value is the same at the start and two at the end, so a single line
// for x is inserted below a.
void LevelPage::setValues(const std::string& name, const std::vector<std::string>& values) {
    auto old = this->values(name);
    auto lines = linesOf(name);
    size_t same = 0, most = std::min(old.size(), values.size()), sameAtEnd = 0;
    while (same < most && old[same] == values[same]) ++same;
    // Limited by what the start has left over, or else a value could count twice: from a, a to a
    // the start takes the one new value and nothing remains for the end.
    while (sameAtEnd < most - same &&
           old[old.size() - 1 - sameAtEnd] == values[values.size() - 1 - sameAtEnd])
        ++sameAtEnd;
    size_t i = same;
    for (; i < most - sameAtEnd; ++i) setValue(lines_[lines[i]], values[i]);
    // From the bottom up, so that the indexes of the lines above stay right.
    for (size_t gone = old.size() - sameAtEnd; gone > i; --gone)
        lines_.erase(lines_.begin() + std::ptrdiff_t(lines[gone - 1]));
    // Below the last kept or changed line. With none of these, new values go above the first line
    // of the name, whose old values are then kept behind them.
    size_t at = i > 0 ? lines[i - 1] + 1 : lines.empty() ? placeFor(name) : lines[0];
    for (; i < values.size() - sameAtEnd; ++i) insert(at++, name, name + ": " + values[i]);
}

std::string LevelPage::nameOf(int line) const {
    return line > 0 && line <= int(lines_.size()) ? lines_[size_t(line - 1)].name : "";
}

// Below all that usually comes before it, or else above the first line.
size_t LevelPage::placeFor(const std::string& name) const {
    // Searches from the bottom, so the first line whose turn is not later than the new one's is
    // the lowest such line. Rows carry the name of their picture and count as well, which puts a
    // new line below the whole picture and not between its header and rows. An index after a line
    // is at least 1, so 0 can mean that none was found.
    size_t after = 0, first = lines_.size();
    for (size_t i = lines_.size(); i-- > 0;) {
        if (lines_[i].name.empty()) continue;
        first = i;
        if (!after && turnOf(lines_[i].name) <= turnOf(name)) after = i + 1;
    }
    if (after) return after;
    bool endsWithBlank = !lines_.empty() && lines_.back().text.empty();
    // When no line has a name yet, the new one goes before a final empty line, so the text still
    // ends with a line break.
    return first == lines_.size() && endsWithBlank ? first - 1 : first;
}

void LevelPage::insert(size_t at, const std::string& name, const std::string& text, bool isRow) {
    lines_.insert(lines_.begin() + std::ptrdiff_t(at), Line{text, name, isRow});
}

std::vector<size_t> LevelPage::rowsOf(Picture picture) const {
    std::vector<size_t> rows;
    for (size_t i = 0; i < lines_.size(); ++i)
        if (lines_[i].isRow && lines_[i].name == pictureNames[int(picture)]) rows.push_back(i);
    return rows;
}

// A sign is a run of characters between blanks, however wide the gaps are. The ranges point into
// this very text and are outdated once it changes.
std::vector<LevelPage::Range> LevelPage::signsOf(const std::string& row) {
    std::vector<Range> signs;
    size_t end = endOf(row);
    for (size_t i = 0; i < end; ++i) {
        if (isBlank(row[i])) continue;
        size_t from = i;
        while (i < end && !isBlank(row[i])) ++i;
        signs.push_back({from, i});
    }
    return signs;
}

// Rows may differ in length: the longest one gives the width, and signAt takes the missing signs
// of the others as no position.
IntVector2 LevelPage::size() const {
    auto rows = rowsOf(Picture::board);
    IntVector2 size{0, int(rows.size())};
    for (size_t row : rows) size.x = std::max(size.x, int(signsOf(lines_[row].text).size()));
    return size;
}

// Rows are added and removed at the top, directly below the header, and columns at the right; that
// is what keeps the lower left corner in place.
void LevelPage::setSize(IntVector2 size) {
    if (linesOf("board").empty()) insert(placeFor("board"), "board", "board:");
    // Worked out once before the loop, since the board's own turn changes the size and the ground
    // has to move by the same number of rows.
    int added = size.y - this->size().y;
    for (Picture picture : {Picture::board, Picture::ground}) {
        auto lines = linesOf(pictureNames[int(picture)]);
        if (lines.empty()) continue;
        // A new row starts with a single sign, and the loop over the columns below fills it up to
        // the width.
        for (int i = 0; i < added; ++i)
            insert(lines[0] + 1, pictureNames[int(picture)], std::string("    ") + LevelSigns::none, true);
        for (int i = added; i < 0; ++i)
            if (auto rows = rowsOf(picture); !rows.empty())
                lines_.erase(lines_.begin() + std::ptrdiff_t(rows[0]));
        for (size_t row : rowsOf(picture)) {
            std::string& text = lines_[row].text;
            auto signs = signsOf(text);
            // Cuts from the end of the last sign that stays to the end of the last sign. With
            // width 2 the row "  a b c" loses the characters 5 and 6 and becomes "  a b"; with
            // width 0 the cut starts at the first sign.
            if (int(signs.size()) > size.x)
                text.erase(size.x ? signs[size_t(size.x - 1)].to : signs[0].from,
                           signs.back().to - (size.x ? signs[size_t(size.x - 1)].to : signs[0].from));
            std::string more;
            for (int i = int(signs.size()); i < size.x; ++i) more += std::string(" ") + LevelSigns::none;
            text.insert(endOf(text), more);
        }
    }
}

char LevelPage::signAt(Picture picture, IntVector2 place) const {
    auto rows = rowsOf(picture);
    // Rows are stored from the top while y counts from below: of 9 rows, y = 8 is index 0. The
    // ground is measured by the height of the board, because its picture may have fewer rows, and
    // then the lower ones are missing.
    int fromTop = (picture == Picture::board ? int(rows.size()) : size().y) - 1 - place.y;
    if (fromTop < 0 || fromTop >= int(rows.size()) || place.x < 0) return LevelSigns::none;
    const std::string& row = lines_[rows[size_t(fromTop)]].text;
    auto signs = signsOf(row);
    return place.x < int(signs.size()) ? row[signs[size_t(place.x)].from] : LevelSigns::none;
}

bool LevelPage::has(IntVector2 place) const { return signAt(Picture::board, place) != LevelSigns::none; }

// The ground's picture has the shape of the board.
void LevelPage::addGround() {
    // Adds just the rows that the ground lacks, copied from the board with the element signs
    // emptied: "  R - G" becomes "  . - .". Without a ground line the board must have a row, as
    // the header goes below the last one.
    auto board = rowsOf(Picture::board);
    if (linesOf("ground").empty()) insert(board.back() + 1, "ground", "ground:");
    size_t at =
        rowsOf(Picture::ground).empty() ? linesOf("ground")[0] + 1 : rowsOf(Picture::ground).back() + 1;
    for (size_t i = rowsOf(Picture::ground).size(); i < board.size(); ++i) {
        // Looked up anew each time and copied, since an insert above the board shifts its lines
        // and moves the stored texts.
        std::string row = lines_[rowsOf(Picture::board)[i]].text;
        row.resize(endOf(row));
        for (Range sign : signsOf(row))
            if (row[sign.from] != LevelSigns::none) row[sign.from] = LevelSigns::empty;
        insert(at++, "ground", row, true);
    }
}

void LevelPage::setSign(Picture picture, IntVector2 place, char sign) {
    // Stops here if nothing changes, so that clearing an empty ground does not create its picture.
    if (signAt(picture, place) == sign) return;
    // The ground needs as many rows as lie from the top down to this place: with 9 rows, y = 2
    // needs 7.
    if (picture == Picture::ground && int(rowsOf(picture).size()) < size().y - place.y) addGround();
    auto rows = rowsOf(picture);
    int fromTop = size().y - 1 - place.y;
    if (fromTop < 0 || fromTop >= int(rows.size()) || place.x < 0)
        throw Error("there is no such place on the board");
    std::string& row = lines_[rows[size_t(fromTop)]].text;
    // A row that is too short is filled with signs for no position until it reaches the column.
    for (int i = int(signsOf(row).size()); i <= place.x; ++i)
        row.insert(endOf(row), std::string(" ") + LevelSigns::none);
    Range range = signsOf(row)[size_t(place.x)];
    row.replace(range.from, range.to - range.from, 1, sign);
}

// Entries that are not one sign, '=' and names are skipped. If a sign is explained twice, the
// later entry counts.
std::map<char, LevelPage::Stack> LevelPage::legend() const {
    std::map<char, Stack> legend;
    for (const std::string& value : values("legend"))
        for (const std::string& entry : LevelLines::pieces(value, ","))
            if (auto sides = LevelLines::pieces(entry, "="); sides.size() == 2 && sides[0].size() == 1)
                legend[sides[0][0]] = LevelLines::pieces(sides[1], "+");
    return legend;
}

LevelPage::Stack LevelPage::stack(Picture picture, IntVector2 place) const {
    char sign = signAt(picture, place);
    auto own = legend();
    // The legend goes before the usual meaning. A sign known to neither gives an empty stack, the
    // same as an empty position.
    if (auto found = own.find(sign); found != own.end()) return found->second;
    auto& usual = usualSigns(picture);
    auto found = usual.find(sign);
    return found == usual.end() ? Stack() : found->second;
}

void LevelPage::setStack(Picture picture, IntVector2 place, const Stack& stack) {
    // On the board an empty stack can also mean that there is no position, so has() must tell them
    // apart: an empty stack set there creates the position. On the ground both mean nothing to
    // draw.
    bool isThere = picture == Picture::board ? has(place) : true;
    if (isThere && this->stack(picture, place) == stack) return;
    setSign(picture, place, stack.empty() ? LevelSigns::empty : signFor(picture, stack));
}

void LevelPage::remove(IntVector2 place) {
    if (!has(place)) return;
    // The ground goes first and only if something lies there, so removing a plain position does
    // not add a ground picture.
    if (!stack(Picture::ground, place).empty()) setSign(Picture::ground, place, LevelSigns::none);
    setSign(Picture::board, place, LevelSigns::none);
}

char LevelPage::signFor(Picture picture, const Stack& stack) {
    auto own = legend();
    for (auto& [sign, known] : own)
        if (known == stack) return sign;
    // A usual sign is passed over when the legend gives it another meaning, since stack() would
    // then read that one.
    for (auto& [sign, known] : usualSigns(picture))
        if (known == stack && !own.contains(sign)) return sign;
    char sign = newSign(stack);
    addToLegend(sign, stack);
    return sign;
}

// A letter of the element's name if possible. Signs that stand for something everywhere are taken last.
char LevelPage::newSign(const Stack& stack) const {
    std::string letters;
    for (const std::string& name : stack)
        for (char c : name.substr(name.starts_with("bv_") ? 3 : 0))
            if (std::isalpha(static_cast<unsigned char>(c)))
                letters += char(std::tolower(c)), letters += char(std::toupper(c));
    // Signs without a place in this list have a job already: the comma, '=' and '+' divide the
    // legend, a colon would make endOf look for comments in a row, and '-' and '.' stand for no
    // position and an empty one.
    letters += "abcdefghijklmnopqrstuvwxyz";
    for (char c = 'A'; c <= 'Z'; ++c) letters += c;
    letters += "0123456789@$%&!?~^/<>()[]{};_\"'`\\|*";
    auto own = legend();
    std::set<char> used;
    // Both pictures are searched, because they share one legend.
    for (Picture picture : {Picture::board, Picture::ground})
        for (size_t row : rowsOf(picture))
            for (Range sign : signsOf(lines_[row].text)) used.insert(lines_[row].text[sign.from]);
    auto isUsual = [](char sign) {
        return LevelSigns::board.contains(sign) || LevelSigns::ground.contains(sign);
    };
    // First a sign that is neither drawn, explained nor usual. For a lone "iceBlock1" the 'i' is
    // usual on the ground, so 'I' comes next.
    for (char sign : letters)
        if (!used.contains(sign) && !own.contains(sign) && !isUsual(sign)) return sign;
    // Then one that is merely not drawn. It may have an old legend entry, which addToLegend
    // replaces, or a usual meaning, which the legend overrides.
    for (char sign : letters)
        if (!used.contains(sign)) return sign;
    throw Error("the legend has no sign left for " + Text::join(stack, " + "));
}

// Replaces the entry of a sign where it stands, or else extends the last legend line. As it goes
// through setValues, the other legend lines and their comments stay untouched.
void LevelPage::addToLegend(char sign, const Stack& stack) {
    std::string entry = std::string(1, sign) + " = " + Text::join(stack, " + ");
    auto lines = values("legend");
    for (std::string& line : lines) {
        auto entries = LevelLines::pieces(line, ",");
        auto old = std::ranges::find_if(entries, [&](auto& one) { return one[0] == sign; });
        if (old == entries.end()) continue;
        *old = entry; // nobody uses it any more
        line = Text::join(entries, ", ");
        return setValues("legend", lines);
    }
    if (lines.empty())
        lines.push_back(entry);
    else
        lines.back() += ", " + entry;
    setValues("legend", lines);
}

}
