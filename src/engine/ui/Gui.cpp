/*
 * Widgets are drawn, and where they take touches tested, within one call, so what must outlast the
 * call lies in the one `state` below. Between begin() and end() a widget turns its area into
 * screen pixels with toScreen(), notes it through isTouched(), then fills and writes through the
 * painter. end() hands the noted areas and the modal window on as those of the last frame, by
 * which takeTouches() claims new touches. Windows and scrolled sheets push a Panel that shifts and
 * cuts what is called inside them.
 */
#include "engine/ui/Gui.h"

#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextPicture.h"

namespace engine {

namespace {

constexpr float letterSize = 20;

struct Panel { // what places count from, and what is seen of it
    Vec2 origin;
    Rect seen; // in pixels, y down
};

struct State {
    // Null when there is nothing to draw on: fill(), write() and line() then return early, while
    // touches and values are handled as usual.
    Painter* painter = nullptr;
    std::vector<Panel> panels;
    std::vector<Rect> areas, lastAreas; // that take touches
    std::optional<Rect> modal, lastModal;
    Rect row;
    float gap = 0;
    std::string pressed; // by press()
    std::string pressedNext;
    int dragged = -1; // a window, or -2: a slider or sheet
    Rect held;        // where the finger went down
    Rect focus;       // of the text that is written
    std::map<std::pair<std::string, float>, Picture> texts;
};
State state;

// The panel's origin is added before the matrix, so it counts in the caller's units: x 10 in a
// panel at 100 under a scale of 2 lands on pixel 220. Only two corners are mapped, which is enough
// as long as the matrix just moves and scales.
Rect toScreen(const Rect& area) {
    Vec2 origin = state.panels.empty() ? Vec2() : state.panels.back().origin;
    Vec3 low = Gui::matrix.point({area.x + origin.x, area.y + origin.y, 0});
    Vec3 high = Gui::matrix.point({area.x + origin.x + area.width, area.y + origin.y + area.height, 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect cut(const Rect& a, const Rect& b) {
    Vec2 low{std::max(a.x, b.x), std::max(a.y, b.y)};
    Vec2 high{std::min(a.max().x, b.max().x), std::min(a.max().y, b.max().y)};
    // Areas that don't meet give a size of 0 rather than a negative one.
    return {low, {std::max(0.f, high.x - low.x), std::max(0.f, high.y - low.y)}};
}

Rect flipped(const Rect& area) { // as the painter counts
    // The painter counts y from below: on a screen 600 high, an area at y 10 with height 40 comes
    // to lie at 550.
    return {area.x, Screen::size().y - area.y - area.height, area.width, area.height};
}

Vec2 pointer() {
    Vec2 point = Input::pointer();
    return {point.x, Screen::size().y - point.y};
}

// Whether the finger went down here in this frame.
bool isTouched(const Rect& area) {
    Rect seen = state.panels.empty() ? area : cut(area, state.panels.back().seen);
    // Noted whether touched or not, because takeTouches() needs the area in the next frame. Only
    // the part that the panel shows counts.
    state.areas.push_back(seen);
    if (!Input::wentDown() || !seen.contains(pointer())) return false;
    // The modal window of the last frame decides, as this frame's may be drawn only after the
    // widget that asks.
    if (state.lastModal && !state.lastModal->contains(pointer())) return false;
    // The whole area, not the cut one: slider() compares it with its own place to know whether the
    // drag is its own.
    state.held = area;
    return true;
}

void clip() {
    if (state.panels.empty())
        state.painter->clipNothing();
    else
        state.painter->clip(flipped(state.panels.back().seen));
}

void fill(const Rect& area, Colour colour) {
    if (!state.painter) return;
    clip();
    colour = Colour(colour.r * Gui::colour.r, colour.g * Gui::colour.g, colour.b * Gui::colour.b,
                    colour.a * Gui::colour.a);
    state.painter->fill(flipped(area), inkOf(colour));
}

const Picture& pictureOf(std::string_view text, float size) {
    // Clearing the whole map keeps changing texts, such as counters, from piling up. It also ends
    // the pictures given out before, so a reference holds only until the next call.
    if (state.texts.size() > 500) state.texts.clear();
    auto [known, isNew] = state.texts.try_emplace({std::string(text), size});
    if (isNew) {
        TextLayout layout(text, {{}, size, Align::LowerLeft}, {});
        known->second = TextPicture::draw(layout, {}, 1).picture;
    }
    return known->second;
}

// One that is too long for its place is written smaller, down to half the size.
void write(const Rect& area, std::string_view text, Align align = Align::Centre, bool shrinks = true) {
    if (!state.painter || text.empty()) return;
    clip();
    // Letters are laid out at their final size on the screen instead of being stretched by the
    // matrix.
    float size = letterSize * Gui::matrix.x.length();
    float share = (area.width - 6) / float(std::max(1, pictureOf(text, size).width));
    // A text 200 wide in a place of 106 has a share of 0.5 and goes from size 20 to 10. One 400
    // wide also stops at 10 and sticks out.
    if (shrinks && share < 1) size = std::floor(size * std::max(0.5f, share));
    const Picture& drawn = pictureOf(text, size);
    Vec2 extent{float(drawn.width), float(drawn.height)};
    Rect place = flipped(area);
    float x = align == Align::Left ? place.x + 6 : place.centre().x - extent.x / 2;
    // Whole pixels, so that the letters aren't blurred between two.
    Vec2 corner{std::round(x), std::round(place.centre().y - extent.y / 2)};
    state.painter->draw(drawn, {{0, 0}, extent}, {corner, {extent.x, 0}, {0, extent.y}}, inkOf(Gui::colour));
}

const Colour panelColour(0.05f, 0.12f, 0.2f, 0.85f), buttonColour(0.15f, 0.4f, 0.6f, 0.95f),
    fieldColour(0.02f, 0.05f, 0.1f, 0.95f);

}

void Gui::takeTouches() {
    for (const Touch& touch : Input::touches()) {
        if (touch.phase != Touch::Phase::Began) continue;
        Vec2 point{touch.position.x, Screen::size().y - touch.position.y};
        // While a modal window was shown, a new touch is claimed wherever it begins, so the game
        // below gets none.
        if (state.lastModal ||
            std::ranges::any_of(state.lastAreas, [&](auto& area) { return area.contains(point); }))
            Input::claim(touch.finger);
    }
}

void Gui::begin(Painter* painter) {
    state.painter = painter;
    // Taken over once and emptied, so a press() lasts for a single frame.
    state.pressed = std::exchange(state.pressedNext, {});
    matrix = {};
    colour = {};
    // A drag ends here, before the widgets run, once no finger is down.
    if (!Input::isDown()) state.dragged = -1;
}

void Gui::end() {
    state.panels.clear();
    state.lastAreas = std::exchange(state.areas, {});
    state.lastModal = std::exchange(state.modal, {});
    if (state.painter) state.painter->clipNothing();
    state.painter = nullptr;
}

void Gui::press(std::string caption) { state.pressedNext = std::move(caption); }

void Gui::box(const Rect& area, std::string_view text) {
    Rect place = toScreen(area);
    isTouched(place);
    fill(place, panelColour);
    write(place, text);
}

void Gui::label(const Rect& area, std::string_view text) {
    Rect place = toScreen(area);
    // The text is written four times in black, a little to each side, and then in its own colour
    // on top. The alpha is kept, so the rim fades with the text.
    Colour own = std::exchange(colour, {0, 0, 0, colour.a}); // behind it, as nobody knows what lies there
    for (Vec2 side : {Vec2(-1, 0), Vec2(1, 0), Vec2(0, -1), Vec2(0, 2)})
        write({place.min() + side, place.size()}, text, Align::Left);
    colour = own;
    write(place, text, Align::Left);
}

bool Gui::button(const Rect& area, std::string_view text) {
    Rect place = toScreen(area);
    // isTouched() stands first because it must run in any case: it notes the area.
    bool isPressed = isTouched(place) || (!state.pressed.empty() && state.pressed == text);
    fill(place, buttonColour);
    write(place, text);
    return isPressed;
}

std::string Gui::textField(const Rect& area, std::string text) {
    text = textArea(area, std::move(text));
    // textArea() adds a line break on Return, which one line can't hold. Breaks in the given text
    // go too.
    std::erase(text, '\n');
    return text;
}

std::string Gui::textArea(const Rect& area, std::string text) {
    Rect place = toScreen(area);
    // The place tells which field has the focus, as there is no object to remember. A touch
    // elsewhere clears it only if it was here, so fields don't take it from one another.
    if (isTouched(place))
        state.focus = place;
    else if (Input::wentDown() && state.focus == place)
        state.focus = {};
    bool isWritten = state.focus == place;
    if (isWritten) {
        text += Input::typed();
        if (Input::keyWentDown(Key::Return)) text += '\n';
        // In UTF-8 the later bytes of a letter look like 10xxxxxx. For é (c3 a9) the loop drops a9
        // and the last pop_back c3; a plain letter loses just its one byte.
        if (Input::keyWentDown(Key::Backspace) && !text.empty()) {
            while (text.size() > 1 && (text.back() & 0xc0) == 0x80) text.pop_back(); // a whole letter
            text.pop_back();
        }
    }
    fill(place, fieldColour);
    write(place, isWritten ? text + "|" : text, Align::Left, false);
    return text;
}

float Gui::slider(const Rect& area, float value, float min, float max) {
    Rect place = toScreen(area);
    if (isTouched(place)) state.dragged = -2;
    // Goes on when the finger leaves the slider, with the value clamped. With x 100, width 200 and
    // a range from 0 to 4, a finger at 150 gives 1.
    if (state.dragged == -2 && state.held == place)
        value =
            min + (max - min) * std::clamp((pointer().x - place.x) / std::max(1.f, place.width), 0.f, 1.f);
    fill(place, fieldColour);
    float share = max > min ? (value - min) / (max - min) : 0;
    fill({place.x, place.y, place.width * std::clamp(share, 0.f, 1.f), place.height}, buttonColour);
    return value;
}

Rect Gui::window(int id, const Rect& area, std::string_view title, const std::function<void()>& body,
                 bool isModal) {
    constexpr float titleHeight = 30;
    // `place` stays where the caller had the window; only the result has moved. The caller must
    // pass it in again, and the window follows in the next frame.
    Rect moved = area, place = toScreen(area);
    if (isModal) state.modal = place;
    if (isTouched(toScreen({area.x, area.y, area.width, titleHeight}))) state.dragged = id;
    // Since -1 and -2 have their own meaning in `dragged`, a window's id must be neither.
    if (state.dragged == id && Input::isDown() && !Input::touches().empty()) {
        Vec2 way = Input::touches()[0].movement;
        float scale = std::max(0.01f, matrix.x.length());
        // Movement is in screen pixels with y up, the area in units with y down. At a scale of 2,
        // a finger that goes 10 pixels up takes 5 from y.
        moved.x += way.x / scale;
        moved.y -= way.y / scale;
    }
    fill(place, panelColour);
    // The whole window is noted, so touches between its widgets don't fall through to the game.
    state.areas.push_back(place);
    write(toScreen({area.x, area.y, area.width, titleHeight}), title);
    Vec2 origin = state.panels.empty() ? Vec2() : state.panels.back().origin;
    Rect seen = state.panels.empty() ? place : cut(place, state.panels.back().seen);
    // Must be pushed before the body runs and popped after it. A window inside another adds up the
    // origins and shows no more than the outer one does.
    state.panels.push_back({origin + area.min(), seen});
    body();
    state.panels.pop_back();
    return moved;
}

void Gui::beginRow(const Rect& area, float gap) {
    state.row = area;
    state.gap = gap;
}

Rect Gui::take(float width) {
    Rect place{state.row.x, state.row.y, width, state.row.height};
    // With a gap of 4, two takes of 100 from x 10 give places at 10 and 114.
    state.row.x += width + state.gap;
    return place;
}

void Gui::endRow() { state.row = {}; }

Vec2 Gui::beginScroll(const Rect& area, Vec2 offset, Vec2 sheet) {
    Rect place = toScreen(area);
    Rect seen = state.panels.empty() ? place : cut(place, state.panels.back().seen);
    float scale = std::max(0.01f, matrix.x.length());
    if (seen.contains(pointer())) offset.y -= Input::wheel().y * 40;
    // Only while nothing else is dragged, so moving a slider or a window on the sheet doesn't
    // scroll it as well.
    if (Input::isDown() && state.dragged == -1 && seen.contains(pointer()) && !Input::touches().empty()) {
        Vec2 way = Input::touches()[0].movement;
        offset += Vec2(-way.x, way.y) * (1 / scale);
    }
    // A sheet 500 high in an area of 200 scrolls from 0 to 300; one that fits stays at 0.
    offset = {std::clamp(offset.x, 0.f, std::max(0.f, sheet.x - area.width)),
              std::clamp(offset.y, 0.f, std::max(0.f, sheet.y - area.height))};
    state.areas.push_back(seen);
    Vec2 origin = state.panels.empty() ? Vec2() : state.panels.back().origin;
    // Taking the offset off the origin moves the sheet's content up and left. endScroll() must
    // follow, or later widgets would still be placed on the sheet.
    state.panels.push_back({origin + area.min() - offset, seen});
    return offset;
}

void Gui::endScroll() { state.panels.pop_back(); }

void Gui::line(Vec2 from, Vec2 to, float width) {
    if (!state.painter) return;
    clip();
    Rect a = flipped(toScreen({from, {0, 0}})), b = flipped(toScreen({to, {0, 0}}));
    Vec2 way = b.min() - a.min();
    // Half the width to either side of the way, so two triangles make the line. The width is in
    // screen pixels and isn't scaled by the matrix.
    Vec2 side = Vec2(-way.y, way.x).normalised() * (width / 2);
    Ink ink = inkOf(colour);
    MeshCorner corners[] = {{a.min() + side, {}, ink},
                            {b.min() + side, {}, ink},
                            {b.min() - side, {}, ink},
                            {a.min() - side, {}, ink}};
    int triangles[] = {0, 1, 2, 0, 2, 3};
    state.painter->draw(nullptr, corners, triangles);
}

}
