/*
 * Brings touches to the widgets and puts the widgets in their places. takeTouches looks up what
 * lies under a finger when it comes down and keeps the taker in presses; the later phases go there
 * wherever the finger is, until it lifts. Only giveToList changes the taker midway. A new touch
 * also moves the selection, or empties it if it meets no widget.
 */
#include "engine/ui/Ui.h"

#include "engine/base/Guard.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Colliders.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/View.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace engine {

namespace {

// What a place on the screen belongs to.
struct Hit {
    Ref<SceneNode> node;
    Ref<Camera> camera;
    bool isWidget = false;
};

// One finger that is down. Its camera stays the one found at the start, so the events of a press
// carry the same one throughout.
struct Press {
    Ref<IPointer> taker;
    Ref<Camera> camera;
    Vec2 began;
};

std::map<int, Press> presses;
Ref<SceneNode> selectedNode;

Hit hitAt(Vec2 point) {
    DrawOrder order;
    order.collect();
    auto cameras = Camera::all();
    std::ranges::reverse(cameras);
    for (auto& camera : cameras) {
        View view(*camera);
        if (!view.area.contains(point)) continue;
        auto seen = order.seenBy(*camera, view);
        for (auto item = seen.rbegin(); item != seen.rend(); ++item) {
            auto* graphic = componentAs<Graphic>((*item)->part);
            if (!graphic || !graphic->takesTouches || !(*item)->state.takesTouches) continue;
            if ((*item)->state.clip && !DrawOrder::areaOf((*item)->state.clip.get(), view).contains(point))
                continue;
            Affine toLocal = graphic->node()->world().inverse();
            if (!toLocal.z.z) continue; // it has been scaled to nothing
            Vec3 local = toLocal.point(camera->ray(point).atZ(graphic->node()->position().z));
            if (graphic->contains(local.xy())) return {graphic->node(), camera, true};
        }
    }
    // Colliders come after the graphics of all cameras, so a widget of the first camera still wins
    // over a collider of the last.
    for (auto& camera : cameras)
        if (camera->pixelRect().contains(point))
            if (auto hits = Colliders::hit(camera->ray(point), camera->mask); !hits.empty())
                return {hits.front()->node(), camera};
    return {};
}

Ref<IPointer> takerOf(const Hit& hit) { return hit.node ? hit.node->inParents<IPointer>() : nullptr; }

// A finger that moves away from where it touched a button wants to scroll the list that the button is in.
void giveToList(Press& press, const PointerEvent& event) {
    // A tenth of an inch, but 18 at least: at 400 dpi 40, at 160 dpi 18 instead of 16.
    float farthestTap = std::max(18.f, Screen::dpi() / 10); // not every desktop knows its size
    auto button = press.taker.as<Button>();
    Vec2 way = event.position - press.began;
    if (!button || std::hypot(way.x, way.y) < farthestTap) return;
    auto list = button->node()->inParents<ScrollView>();
    if (!list || !list->hasRoom()) return;
    // The button gets onUp without onClick, so scrolling doesn't trigger it. As takeTouches reads
    // the taker after this call, the list gets the same movement as a drag right after its onDown.
    guarded([&] { button->onUp(event); });
    press.taker = list;
    guarded([&] { list->onDown(event); });
}

Vec2 middleOnScreen(const SceneNode& node) {
    auto rect = node.get<UiRect>();
    Vec3 middle = rect ? node.toWorld(rect->rect().centre()) : node.position();
    auto cameras = Camera::all();
    auto camera =
        std::find_if(cameras.rbegin(), cameras.rend(), [&](auto& one) { return one->sees(node.layer); });
    if (camera == cameras.rend()) throw Error("no camera shows " + node.name);
    return (*camera)->worldToScreen(middle).xy();
}

}

void Ui::select(Ref<SceneNode> node) { selectedNode = std::move(node); }
Ref<SceneNode> Ui::selected() { return selectedNode; }

void Ui::reset() {
    presses.clear();
    selectedNode = {};
    InputScript::locate = middleOnScreen;
}

void Ui::takeTouches() {
    for (const Touch& touch : std::vector(Input::touches())) {
        PointerEvent event{touch.finger, touch.position, touch.movement, {}};
        if (touch.phase == Touch::Phase::Began) {
            Hit hit = hitAt(touch.position);
            if (hit.isWidget) Input::claim(touch.finger);
            presses[touch.finger] = {takerOf(hit), hit.camera, touch.position};
            select(hit.isWidget ? hit.node : nullptr);
        }
        auto press = presses.find(touch.finger);
        if (press == presses.end()) continue;
        event.camera = press->second.camera;
        if (touch.phase == Touch::Phase::Moved) giveToList(press->second, event);
        Ref<IPointer> taker = press->second.taker;
        bool hasEnded = touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled;
        // Removed before the handlers run, so the iterator isn't needed after them. The taker is a
        // copy, tested anew before each call because the call before may have destroyed it.
        if (hasEnded) presses.erase(press);
        if (!taker) continue;
        guarded([&] {
            if (touch.phase == Touch::Phase::Began) taker->onDown(event);
            if (taker && touch.phase != Touch::Phase::Began && touch.movement != Vec2()) taker->onDrag(event);
            if (!hasEnded) return;
            // Asked before onUp, which may hide or move what lies under the finger. Takers are
            // compared, not nodes, so lifting on another part of the same button still clicks; a
            // cancelled touch never does.
            bool isClick = touch.phase == Touch::Phase::Ended && takerOf(hitAt(touch.position)) == taker;
            if (taker) taker->onUp(event);
            if (taker && isClick) taker->onClick(event);
        });
    }
}

// The rectangles may come in any order: a parent that gets a new size after its child was placed
// places the child again.
void Ui::layout() {
    for (auto& canvas : Scenes::findAll<Canvas>()) canvas->fit();
    for (auto& group : Scenes::findAll<LayoutGroup>())
        if (group->isEnabled()) group->arrange();
    for (auto& rect : Scenes::findAll<UiRect>()) rect->place();
}

// Unlike in layout, rectangles go first, so the groups arrange with sizes that fit the present
// anchors; no canvas is fitted.
void Ui::layoutNow(Ref<SceneNode> node) {
    for (auto& rect : node->allInChildren<UiRect>()) rect->place();
    for (auto& group : node->allInChildren<LayoutGroup>())
        if (group->isEnabled()) group->arrange();
}

}
