/*
 * Sends the pictures of rewards, and copies of them, flying one after the other, and ends the
 * flight as a whole. play() opens the fake popup if wanted, launches everything below a new node
 * and sets a fallback. Each FlyingReward reports back through onLanded(), and the last one leads
 * to complete(). The fallback, a failed launch and a waiting popup lead there too, and isActive_
 * lets only the first of them through. The callbacks hold a shared pointer to the flight, which
 * keeps it alive without its creator.
 */
#include "goods/views/FlyingRewardAnimation.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "goods/views/VexelUIResourceView.h"
#include "ui/popups/PopupManager.h"

namespace game {

FlyingRewardAnimation::Targets FlyingRewardAnimation::picturesIn(const Ref<SceneNode>& node) {
    return node ? node->allInChildren<FlyingRewardDescriptionComponent>() : Targets();
}

std::shared_ptr<FlyingRewardAnimation> FlyingRewardAnimation::create(Targets targets, bool useFakePopup,
                                                                     bool ignoreTimeScale) {
    // The constructor is private, so std::make_shared can't be used here.
    std::shared_ptr<FlyingRewardAnimation> flight(new FlyingRewardAnimation);
    flight->targets_ = std::move(targets);
    flight->useFakePopup_ = useFakePopup;
    flight->ignoreTimeScale_ = ignoreTimeScale;
    return flight;
}

namespace {

// No popup comes while something flies across the screen; what is slow isn't waited for.
struct Landing : IAwaitable {
    std::shared_ptr<FlyingRewardAnimation> flight;
    Action<> end;

    // Waits until the flight is over, but half a second of real time at most; then it ends the
    // flight itself.
    Steplet execute() override {
        constexpr double patience = 0.5;
        for (double until = Time::real() + patience; flight->isActive() && Time::real() < until;)
            co_yield nullptr;
        if (flight->isActive()) end();
    }
};

}

void FlyingRewardAnimation::play(FlightPath path) {
    // A second call during a flight is ignored. After a flight the targets are gone, so a new call
    // has nothing to launch.
    if (std::exchange(isActive_, true)) return;
    if (useFakePopup_) openFakePopup();
    end_ = 0;
    try {
        launch(path);
    } catch (const std::exception& failure) {
        DebugConsole::log("Failed to start tweens", LogType::Error);
        DebugConsole::log(failure);
        // Still completes, so that listeners get their event and the fake popup closes.
        return complete();
    }
    if (auto popups = PopupManager::instance()) {
        auto landing = std::make_shared<Landing>();
        landing->flight = shared_from_this();
        landing->end = [self = shared_from_this()] { self->complete(); };
        popups->addOpenAwaitable(landing);
    }
    constexpr double patience = 0.5;
    // Counts in real time from the last expected landing. If nothing was launched end_ is 0, and
    // this alone completes the flight, after half a second.
    fallback_ =
        Tween::call({}, end_ + patience, [self = shared_from_this()] { self->complete(); }).realTime();
}

void FlyingRewardAnimation::openFakePopup() {
    auto popups = D::i<IPopupManager>();
    if (!popups) return;
    popups->openPopup(fakePopupPath, {.opened =
                                          [self = shared_from_this()](const Ref<Popup>& popup) {
                                              self->fakePopup_ = popup;
                                              // The popup may open only after the flight has
                                              // ended, when complete() had nothing to close yet.
                                              if (!self->isActive_) popup->closePopup();
                                          },
                                      .hidePreviousPopup = false});
}

// Above popups and the signs that they leave in place, below the curtain between two scenes.
static Ref<SceneNode> createSky() {
    // Higher than the 110 to which FlyingRewardDestination lifts its signs in the same layer.
    constexpr int order = 150;
    auto popups = D::i<IPopupParentProvider>();
    auto sky = SceneNode::create("Flight", popups ? popups->popupParent() : nullptr);
    sky->add<CanvasGroup>()->takesTouches = false;
    if (!sky->inParents<Canvas>()) return sky;
    auto canvas = sky->add<Canvas>();
    canvas->overrideSorting = true;
    canvas->sortingLayer = "ui";
    canvas->sortingOrder = order;
    return sky;
}

// The number below a picture goes with it.
static void fadeNumber(const Ref<SceneNode>& picture, double delay) {
    auto view = picture->inParents<VexelUIResourceView>();
    if (view && view->countText) Tween::alpha(view->countText->node(), 0, 0.2).delay(delay).realTime();
}

void FlyingRewardAnimation::launch(const FlightPath& path) {
    sky_ = createSky();
    // Runs on over all targets: with 3 and 2 copies and a preset delay of 0.1, they leave at 0,
    // 0.1, 0.2, 0.3 and 0.4.
    double delay = 0;
    for (auto& target : targets_) {
        if (!target) continue;
        auto preset = FlyingRewardParametersPresetsContainer::instance()->getPreset(target->presetName);
        if (!preset) {
            DebugConsole::log("Failed to get preset " + target->presetName, LogType::Error);
            continue;
        }
        // An amount of 500 with 5 copies allowed gives 5, an amount of 0 gives 1. The preset must
        // allow at least 1, as std::clamp needs its bounds in order.
        int copies = std::clamp(target->amount, 1, preset->copies);
        double seconds = double(path.flyTime > 0 ? path.flyTime : preset->flyTime);
        for (int i = 1; i <= copies; ++i, delay += double(preset->delay)) {
            auto thing = target->node(); // the last one to leave
            if (i < copies) {
                // Copies are made while the original is still in its place, so they start from
                // there; the original itself goes last.
                thing = instantiate(thing, sky_, Keep::World);
            } else {
                fadeNumber(thing, delay);
                thing->setParent(sky_);
            }
            thing->setActive(true);
            ++remaining_;
            // The last to leave needn't be the last to land, as presets differ in their flight
            // time.
            end_ = std::max(end_, delay + seconds);
            thing->add<FlyingReward>()->fly(
                {target->destinationName, *preset, path, delay, seconds, ignoreTimeScale_},
                [self = shared_from_this()] { self->onLanded(); });
        }
    }
}

void FlyingRewardAnimation::onLanded() {
    if (--remaining_ == 0) complete();
}

void FlyingRewardAnimation::complete() {
    // The first caller wins, and later ones do nothing.
    if (!std::exchange(isActive_, false)) return;
    fallback_.cancel();
    remaining_ = 0;
    // Also removes pictures that were never launched, for want of a preset, and so don't lie below
    // sky_.
    for (auto& target : targets_)
        if (target) destroy(target->node());
    targets_.clear();
    destroy(sky_);
    // Raised when the flight is already inactive and its targets are cleared, so listeners find it
    // finished.
    animationCompleted.raise();
    if (fakePopup_) fakePopup_->closePopup();
}

}
