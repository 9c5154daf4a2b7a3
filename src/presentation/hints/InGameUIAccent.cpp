/*
 * Lifts chosen widgets and board cells onto two layers that a second camera draws over a dark
 * background. A show call only stores a Light under a fresh number and returns the Lock that ends
 * it. The work is done in onLateFrame(): it puts all layers back, then, unless a popup is open,
 * moves the background's alpha by one step and raises the lights that stand. So raised_ holds just
 * what the present frame has moved.
 */
#include "presentation/hints/InGameUIAccent.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/boosts/BoostSwitcher.h"
#include "presentation/hud/LevelHud.h"
#include "ui/popups/IPopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

namespace game {

DESCRIBE(InGameUIAccent) {
    d.base<Scriptlet>();
    d.field("dark", &InGameUIAccent::dark);
    d.field("fadeTime", &InGameUIAccent::fadeTime);
}

namespace {

int boardLayer() { return SceneNode::layerNamed("ingameAccent"); }
int widgetLayer() { return SceneNode::layerNamed("VexelUIAccent"); }

}

// Goal signs, counter and boost buttons are looked up once, here; the cells stay coordinates and
// are looked up in every frame. Indexes out of range are passed over.
Lock InGameUIAccent::showAccent(const InGameUIMaskModel& mask) {
    Light light{.elements = {}, .cells = mask.cellPos};
    auto hud = S::di<LevelHud>();
    auto session = S::di<BaseInGameCycleController>();
    for (int index : mask.visibleTargetIndexes)
        if (auto& goals = session->currentWinConditions(); hud && index >= 0 && index < int(goals.size()))
            if (auto sign = hud->signOf(*goals[size_t(index)])) light.elements.push_back(sign->node());
    if (hud && mask.isShowResource) light.elements.push_back(hud->counter->node()->parent());
    auto boosts = S::di<BoostSwitcher>();
    for (int index : mask.visibleBoostIndexes)
        if (boosts && index >= 0 && index < int(boosts->buttonMap.size()))
            light.elements.push_back(boosts->buttonMap[size_t(index)].button);
    return add(std::move(light));
}

Lock InGameUIAccent::showUIAccentFor(std::vector<Ref<SceneNode>> elements) {
    return add({.elements = std::move(elements), .cells = {}});
}

Lock InGameUIAccent::add(Light light) {
    lights_[++number_] = std::move(light);
    if (auto panel = Scenes::find<ScrollSettingsPanel>(); panel && !settings_)
        settings_ = panel->lockButtons();
    // The number is captured by value, as number_ moves on with the next light. The light is
    // copied to last_ before the erase, so that it can stay raised while the dark fades. The
    // settings are freed only when no other light stands.
    return Lock({this, [this, number = number_] {
                     last_ = lights_[number];
                     lights_.erase(number);
                     if (lights_.empty()) settings_.release();
                 }});
}

// Blocks and pictures come and go, so all is raised anew in every frame.
void InGameUIAccent::onLateFrame() {
    // Comes before the popup test, so that nothing is left on the accent layers while their camera
    // is off.
    lower();
    auto popups = D::i<IPopupManager>();
    if (popups && popups->activePopup()) { // it waits for the player, and lies above all
        if (camera_) camera_->setEnabled(false);
        return;
    }
    auto main = Camera::main();
    if (!main || (lights_.empty() && !camera_)) return;
    follow(main);
    // Unscaled, so that the fade also runs while the game's time stands still. With the defaults a
    // frame of 0.03 s gives 0.03 / 0.15 * 0.55 = 0.11: full dark after five frames.
    float step = float(Time::unscaledDelta()) / fadeTime * dark.a;
    float& alpha = camera_->background.a;
    alpha = lights_.empty() ? std::max(0.f, alpha - step) : std::min(dark.a, alpha + step);
    camera_->setEnabled(alpha > 0);
    for (auto& [number, light] : lights_) raise(light);
    if (lights_.empty() && alpha > 0) raise(last_);
}

void InGameUIAccent::follow(const Ref<Camera>& main) {
    unsigned layers = 1u << boardLayer() | 1u << widgetLayer();
    if (!camera_) {
        camera_ = SceneNode::create("Accent", main->node())->add<Camera>();
        camera_->mask = layers;
        camera_->depth = main->depth + 1;
        camera_->background = dark.withAlpha(0);
        // From here on the main camera leaves both layers out; a node that stayed on one of them
        // without the accent camera would not be seen.
        main->mask &= ~layers;
    }
    camera_->orthographic = main->orthographic;
    camera_->size = main->size;
}

void InGameUIAccent::raise(const Light& light) {
    for (auto& element : light.elements)
        if (element) raise(*element, widgetLayer());
    auto grid = InGameGrid::live();
    if (light.cells.empty() || !grid) return;
    for (IntVector2 place : light.cells)
        if (auto position = grid->globalGetCellPositionForced(place))
            raise(*position->node(), boardLayer());
        else
            DebugConsole::log("cellPos is null c:" + std::to_string(place.x) +
                                  " r:" + std::to_string(place.y),
                              LogType::Warning);
    // Such a cell may cover several places. It is raised only if all of them that are in the
    // active sector are lit: with one of two lit it stays dark.
    for (auto& cell : grid->nonGridCells)
        if (std::ranges::all_of(cell->coveredCellPositions(), [&](auto& position) {
                return !position->isInActiveSector() ||
                       std::ranges::count(light.cells, IntVector2(*position));
            }))
            raise(*cell->node(), boardLayer());
}

void InGameUIAccent::raise(SceneNode& node, int layer) {
    // A node that two lights share is recorded once. A second record would take the accent layer
    // for its own, and lower() would leave the node there.
    if (node.layer != boardLayer() && node.layer != widgetLayer()) {
        raised_.emplace_back(&node, node.layer);
        node.layer = layer;
    }
    for (auto& child : node.children()) raise(*child, layer);
}

void InGameUIAccent::lower() {
    for (auto& [node, layer] : std::exchange(raised_, {}))
        if (node) node->layer = layer;
}

void InGameUIAccent::onDisable() {
    lower();
    if (camera_) camera_->setEnabled(false);
}

}
