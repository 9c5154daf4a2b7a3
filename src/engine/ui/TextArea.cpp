/*
 * Edits text held as lines of letters in lines_, which needs at least one line at all times. The
 * marked part lies between caret_ and anchor_. For showing, rows() breaks the lines to the width
 * anew on each call; top_ counts in these rows, while a Spot counts in lines and columns. Each
 * frame a focused area first applies typing, then the keys that move the caret, and keyed edits go
 * through replaceMarked. One letter width serves for all columns, which suits a font with equally
 * wide letters.
 */
#include "engine/ui/TextArea.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"

namespace engine {

DESCRIBE(TextArea) {
    d.base<Graphic>().implements<IPointer>();
    d.field("font", &TextArea::font);
    d.field("size", &TextArea::size);
    d.field("lineHeight", &TextArea::lineHeight);
    d.field("numberColour", &TextArea::numberColour);
    d.field("noteColour", &TextArea::noteColour);
    d.field("caretColour", &TextArea::caretColour);
    d.field("cut", &TextArea::cut);
    d.field("paper", &TextArea::paper);
}

namespace {

constexpr float margin = 40, edge = 10; // left of the letters, with the numbers, and right of them
constexpr size_t furtherIn = 2;         // letters by which a line that goes on is indented
constexpr float faded = 90;             // so wide is the end of a line that fades out

}

std::string TextArea::text() const {
    std::u32string all;
    for (auto& line : lines_) all += line + U'\n';
    // Takes off the break after the last line, so breaks stand only between lines.
    all.pop_back();
    return Text::fromLetters(all);
}

void TextArea::setText(const std::string& text) {
    auto old = std::exchange(lines_, {});
    for (const std::string& line : Text::split(text, "\n")) lines_.push_back(Text::letters(line));
    size_t most = std::min(old.size(), lines_.size()), same = 0, sameAtEnd = 0;
    while (same < most && old[same] == lines_[same]) ++same;
    while (sameAtEnd < most - same &&
           old[old.size() - 1 - sameAtEnd] == lines_[lines_.size() - 1 - sameAtEnd])
        ++sameAtEnd;
    auto keep = [&](Spot& spot) {
        // A caret at the very start stays there, even if lines are put in before the first.
        bool isBelow = spot != Spot() && spot.line + sameAtEnd >= old.size();
        if (isBelow) spot.line += lines_.size() - old.size(); // as many as came above it
        spot.line = std::min(spot.line, lines_.size() - 1);
        spot.column = std::min(spot.column, lines_[spot.line].size());
    };
    keep(caret_);
    keep(anchor_);
    // Moves nothing by itself, but brings top_ back into range if there are fewer rows now.
    scroll(0);
}

float TextArea::letterWidth() const {
    return (font ? Letters::of(*font)->letter(U'o').advance : 0.6f) * size;
}
size_t TextArea::rowsShown() const { return size_t(std::max(1.f, rect().height / lineHeight)); }

bool TextArea::isCut(size_t line) const {
    // A cut line opens while the caret is in it, so that all of it can be edited.
    bool isWrittenIn = isFocused_ && caret_.line == line;
    return !cut.empty() && lines_[line].starts_with(Text::letters(cut)) && !isWrittenIn;
}

std::vector<TextArea::Row> TextArea::rows() const {
    // At least 8 letters, so that the indented rows have room too and the loop below gets on even
    // in a very narrow area.
    size_t room = size_t(std::max(8.f, (rect().width - margin - edge) / letterWidth()));
    std::vector<Row> rows;
    for (size_t number = 0; number < lines_.size(); ++number) {
        auto& line = lines_[number];
        bool isCut = this->isCut(number);
        size_t from = 0;
        while (!isCut && line.size() - from > (from ? room - furtherIn : room)) {
            // Breaks after the last blank that has a letter before it in the row, otherwise right
            // at the width. With a room of 10, "hello wide world" gives the columns 0 to 11 and 11
            // to 16: the blank at 10 may hang over the edge, as it can't be seen.
            size_t end = from + (from ? room - furtherIn : room), blank = line.rfind(U' ', end);
            size_t to = blank != line.npos && blank > from && line.find_first_not_of(U' ', from) < blank
                            ? blank + 1
                            : end;
            rows.push_back({number, from, to});
            from = to;
        }
        // Is added for an empty line too, so each line has a row that the caret can stand in.
        rows.push_back({number, from, isCut ? std::min(line.size(), room) : line.size()});
        if (auto mark = marks.find(number); mark != marks.end() && !mark->second.note.empty())
            rows.push_back({number, line.size(), line.size(), true});
    }
    return rows;
}

size_t TextArea::rowOf(const std::vector<Row>& rows, Spot spot) const {
    for (size_t i = 0; i < rows.size(); ++i) {
        // A column at a break belongs to the row that begins there. Only the last row of letters
        // also takes the column at its end, and a note below it doesn't count as one.
        bool isLast = i + 1 == rows.size() || rows[i + 1].line != spot.line || rows[i + 1].isNote;
        if (rows[i].line == spot.line && (spot.column < rows[i].to || isLast)) return i;
    }
    return 0;
}

float TextArea::indent(const Row& row) const {
    return row.from && !row.isNote ? float(furtherIn) * letterWidth() : 0;
}

void TextArea::show(size_t line) {
    auto all = rows();
    size_t row = rowOf(all, {line, 0});
    // A row already in view causes no scrolling. Otherwise half a view is left above it: with 10
    // rows shown, row 30 puts top_ at 25, and row 3 puts it at 0.
    if (row < top_ || row >= top_ + rowsShown()) top_ = row - std::min(row, rowsShown() / 2);
    scroll(0);
}

void TextArea::scroll(int by) {
    // The last top row that still fills the view; 0 if all rows fit.
    int last = std::max(0, int(rows().size()) - int(rowsShown()));
    top_ = size_t(std::clamp(int(top_) + by, 0, last));
}

void TextArea::followCaret() {
    // Scrolls no further than needed: with 10 rows shown from 0 on, a caret in row 12 sets top_ to
    // 3.
    size_t row = rowOf(rows(), caret_);
    if (row < top_) top_ = row;
    if (row >= top_ + rowsShown()) top_ = row + 1 - rowsShown();
}

// Needs a camera in the event, which the callers check. A point below the last row counts as in
// that row.
TextArea::Spot TextArea::spotAt(const PointerEvent& event) const {
    Vec2 point = node()->toLocal(event.camera->ray(event.position).atZ(node()->position().z)).xy();
    auto all = rows();
    float down = (rect().max().y - point.y) / lineHeight;
    auto& row = all[std::min(all.size() - 1, top_ + size_t(std::max(0.f, down)))];
    // Rounded to the nearest gap between letters: 2.6 letters from the left is column 3. In the
    // row of a note, from and to are both the line's end, so a touch there puts the caret at that
    // end.
    float right = (point.x - rect().x - margin - indent(row)) / letterWidth();
    return {row.line, std::min(row.to, row.from + size_t(std::max(0.f, std::round(right))))};
}

void TextArea::onDown(const PointerEvent& event) {
    isFocused_ = isPressed_ = true;
    if (event.camera) caret_ = anchor_ = spotAt(event);
}

void TextArea::onDrag(const PointerEvent& event) {
    // Leaves anchor_ where the press began, which marks what lies between.
    if (event.camera) caret_ = spotAt(event);
}

void TextArea::onFrame() {
    // Scrolls under the pointer without needing the focus, three rows for a step.
    if (float steps = Input::wheel().y; steps != 0)
        if (auto point = Canvas::toLocal(node(), Input::pointer()); point && contains(*point))
            scroll(-int(std::round(steps * 3)));
    // A press that didn't land here takes the focus away.
    if (Input::wentDown() && !isPressed_) isFocused_ = false;
    if (!isFocused_) return;
    write();
    move();
}

void TextArea::write() {
    // Compared with the text at the end, so several edits in a frame raise onChange once, and a
    // key without effect, such as Backspace at the very start, doesn't raise it.
    std::string before = text();
    if (!Input::typed().empty()) replaceMarked(Text::letters(Input::typed()));
    if (keys_.isPressed(Key::Return)) replaceMarked(U"\n");
    if (keys_.isPressed(Key::Paste))
        replaceMarked(Text::letters(Text::replace(Device::clipboard(), "\t", "    ")));
    if (keys_.isPressed(Key::Copy)) copy();
    if (keys_.isPressed(Key::Cut)) {
        copy();
        replaceMarked({});
    }
    bool isBack = keys_.isPressed(Key::Backspace);
    if (isBack || keys_.isPressed(Key::Delete)) {
        // With nothing marked, marks the one letter before the caret, or the break to the line
        // above, and lets replaceMarked remove it. Delete does the same forwards.
        if (caret_ == anchor_ && isBack) {
            if (caret_.column)
                --anchor_.column;
            else if (caret_.line)
                anchor_ = {caret_.line - 1, lines_[caret_.line - 1].size()};
        } else if (caret_ == anchor_) {
            if (caret_.column < lines_[caret_.line].size())
                ++anchor_.column;
            else if (caret_.line + 1 < lines_.size())
                anchor_ = {caret_.line + 1, 0};
        }
        replaceMarked({});
    }
    if (std::string now = text(); now != before) {
        followCaret();
        onChange.raise(now);
    }
}

void TextArea::replaceMarked(const std::u32string& text) {
    // These refer to caret_ and anchor_ themselves, so neither may be set before the last use of
    // from and to.
    auto [from, to] = std::minmax(caret_, anchor_);
    // Copied before the lines are erased. Replacing from column 2 of "abcd" to column 1 of a next
    // line "efgh" with X, a break and Y keeps "fgh" here and leaves "abX" and "Yfgh", with the
    // caret after the Y.
    std::u32string rest = lines_[to.line].substr(to.column);
    Spot place = from;
    lines_.erase(lines_.begin() + std::ptrdiff_t(from.line) + 1,
                 lines_.begin() + std::ptrdiff_t(to.line) + 1);
    lines_[place.line].resize(place.column);
    for (char32_t letter : text) {
        // Left out, so that a line end of \r\n makes a single break.
        if (letter == U'\r') continue;
        if (letter == U'\n')
            lines_.insert(lines_.begin() + std::ptrdiff_t(++place.line), std::u32string());
        else
            lines_[place.line] += letter;
    }
    place.column = lines_[place.line].size();
    lines_[place.line] += rest;
    caret_ = anchor_ = place;
}

void TextArea::copy() const {
    auto [from, to] = std::minmax(caret_, anchor_);
    // With nothing marked, the clipboard keeps what it has.
    if (from == to) return;
    std::u32string marked;
    for (size_t line = from.line; line <= to.line; ++line) {
        size_t start = line == from.line ? from.column : 0;
        size_t end = line == to.line ? to.column : lines_[line].size();
        marked += (line == from.line ? U"" : U"\n") + lines_[line].substr(start, end - start);
    }
    Device::setClipboard(Text::fromLetters(marked));
}

void TextArea::move() {
    if (keys_.isPressed(Key::SelectAll)) {
        anchor_ = {};
        caret_ = {lines_.size() - 1, lines_.back().size()};
        return;
    }
    bool hasMoved = false;
    // Notes that some key moved the caret; without one, the marking and the scrolling stay as they
    // are.
    auto goes = [&](Key key) {
        bool goes = keys_.isPressed(key);
        hasMoved |= goes;
        return goes;
    };
    if (goes(Key::Left)) {
        if (caret_.column)
            --caret_.column;
        else if (caret_.line)
            caret_ = {caret_.line - 1, lines_[caret_.line - 1].size()};
    }
    if (goes(Key::Right)) {
        if (caret_.column < lines_[caret_.line].size())
            ++caret_.column;
        else if (caret_.line + 1 < lines_.size())
            caret_ = {caret_.line + 1, 0};
    }
    if (goes(Key::Up)) moveBy(-1);
    if (goes(Key::Down)) moveBy(1);
    if (goes(Key::PageUp)) moveBy(-int(rowsShown()));
    if (goes(Key::PageDown)) moveBy(int(rowsShown()));
    if (goes(Key::Home)) caret_.column = 0;
    if (goes(Key::End)) caret_.column = lines_[caret_.line].size();
    if (!hasMoved) return;
    // With Shift the anchor stays, so the marking grows or shrinks with the caret.
    if (!Input::key(Key::Shift)) anchor_ = caret_;
    followCaret();
}

void TextArea::moveBy(int by) {
    // Counts lines, not rows, so a line broken into several rows is passed in one step. The column
    // is cut to the new line's length and the former one isn't remembered.
    int line = std::clamp(int(caret_.line) + by, 0, int(lines_.size()) - 1);
    caret_ = {size_t(line), std::min(caret_.column, lines_[size_t(line)].size())};
}

void TextArea::fill(Brush& brush, const Rect& area, const Colour& colour) const {
    Mesh mesh;
    mesh.corners = {area.min(), {area.max().x, area.y}, area.max(), {area.x, area.max().y}};
    mesh.triangles = {0, 1, 2, 0, 2, 3};
    brush.draw(nullptr, mesh, node()->world(), colour);
}

void TextArea::fade(Brush& brush, const Rect& area, const Colour& colour) const {
    Mesh mesh;
    mesh.corners = {area.min(), {area.max().x, area.y}, area.max(), {area.x, area.max().y}};
    // The left corners are clear, so the colour comes in from left to right.
    Colour none(1, 1, 1, 0), all;
    mesh.colours = {none, all, all, none};
    mesh.triangles = {0, 1, 2, 0, 2, 3};
    brush.draw(nullptr, mesh, node()->world(), colour);
}

void TextArea::paint(Brush& brush, const Colour& shown) {
    auto all = rows();
    // The inner minimum keeps the unsigned difference from wrapping if top_ is beyond the last
    // row.
    size_t count = std::min(rowsShown(), all.size() - std::min(all.size(), top_));
    // These belong to places on the screen, not to lines, and never shrink, so that scrolling
    // reuses them.
    drawn_.resize(std::max(drawn_.size(), count));
    numbers_.resize(std::max(numbers_.size(), count));
    for (size_t i = 0; i < count; ++i)
        paintRow(brush, all[top_ + i], i, rect().max().y - float(i) * lineHeight, shown);
    size_t row = rowOf(all, caret_);
    // Seen for the first 0.6 s of each second.
    bool isSeen = isFocused_ && row >= top_ && row < top_ + count && std::fmod(Time::unscaled(), 1) < 0.6;
    if (!isSeen) return;
    float x = rect().x + margin + indent(all[row]) + float(caret_.column - all[row].from) * letterWidth();
    float top = rect().max().y - float(row - top_) * lineHeight;
    fill(brush, {x - 0.75f, top - lineHeight + 3, 1.5f, lineHeight - 6}, caretColour);
}

void TextArea::paintRow(Brush& brush, const Row& row, size_t index, float top, const Colour& shown) {
    float width = letterWidth(), left = rect().x + margin + indent(row), bottom = top - lineHeight;
    auto& line = lines_[row.line];
    auto found = marks.find(row.line);
    static const Mark none;
    const Mark& mark = found == marks.end() ? none : found->second;
    // What is filled here and in the loop lies beneath the letters, so it has to be drawn before
    // them.
    if (mark.ground.a > 0) fill(brush, {rect().x, bottom, rect().width, lineHeight}, mark.ground);
    auto [from, to] = std::minmax(caret_, anchor_);
    size_t blanks = 0; // before the first letter: the layout may leave them out
    for (size_t column = row.from; column < row.to; ++column) {
        Rect place(left + float(column - row.from) * width, bottom + 2, width, lineHeight - 4);
        if (mark.letters.contains(column))
            fill(brush, {place.x - 3, place.y, width + 6, place.height}, mark.letterGround);
        Spot spot{row.line, column};
        if (from <= spot && spot < to) fill(brush, place, Colour(0.35f, 0.65f, 1, 0.4f));
        // Counts only the unbroken blanks at the start. They are taken off the text, which is then
        // drawn as many letter widths further right: "    if" becomes "if", moved by 4.
        if (column == row.from + blanks && line[column] == U' ') ++blanks;
    }
    std::string text = row.isNote
                           ? mark.note
                           : Text::fromLetters(line.substr(row.from + blanks, row.to - row.from - blanks));
    auto draw = [&](DrawnText& drawn, const std::string& what, Rect area, TextStyle style, Colour colour) {
        drawn.set(what, style, area.size());
        Affine place = node()->world();
        // Moves the origin to the lower left of the area, as the text is only told the area's
        // size.
        place.origin = place.point(area.min());
        drawn.draw(brush, place, {.colour = colour});
    };
    draw(drawn_[index], text,
         {left + float(blanks) * width, bottom, rect().max().x - edge - left - float(blanks) * width,
          lineHeight},
         {.font = row.isNote ? Ref<Font>() : font,
          .size = row.isNote ? size + 1 : size,
          .align = Align::Left,
          .shrink = row.isNote},
         row.isNote ? noteColour : shown);
    // Drawn after the letters, to cover the end of a cut line with the ground behind it.
    if (row.to < line.size() && isCut(row.line)) {
        Rect end(rect().max().x - faded, bottom, faded, lineHeight);
        fade(brush, end, mark.ground.a > 0 ? mark.ground : paper);
    }
    bool isFirst = row.from == 0 && !row.isNote;
    // Further rows and notes set an empty text, which replaces the number this place may have had
    // before scrolling.
    draw(numbers_[index], isFirst ? std::to_string(row.line + 1) : "",
         {rect().x, bottom, margin - 12, lineHeight}, {.font = font, .size = size - 1, .align = Align::Right},
         numberColour);
}

}
