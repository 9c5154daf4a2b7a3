/*
 * Brings up the shared services, steps them once a frame and takes them down again. Many of them
 * are static, so the constructor resets what an earlier engine may have left. Hiding or closing
 * the window pauses the engine, and a paused step() takes events but runs no frame. Both a quit
 * and the destructor lead to end(), which does its work once.
 */
#include "engine/Engine.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Project.h"
#include "engine/assets/ReadAhead.h"
#include "engine/assets/Texture.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Stopwatch.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Mixer.h"
#include "engine/device/Prefs.h"
#include "engine/device/Screen.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Stage.h"
#include "engine/libs/Script.h"
#include "engine/libs/Web.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Layers.h"
#include "engine/scene/PackedTrees.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Gui.h"
#include "engine/ui/Ui.h"

#include <malloc.h>
#include <random>
#include <thread>

namespace engine {

Options Options::test() {
    Options options;
    options.display = Display::None;
    options.sound = options.network = false;
    options.seed = 1;
    options.isTest = true;
    return options;
}

Engine::Engine(Options options) : options_(std::move(options)) {
    mallopt(M_ARENA_MAX, 1); // one heap for all threads, so that what one frees serves the others
    stage_ = std::make_unique<Stage>(options_); // without the window that is wanted nothing begins
    TypeTable::describeAll();
    // A seed of 0 means that none was chosen, and the random device gives one; any other makes the
    // random numbers repeat from run to run.
    Random::shared() = Random(options_.seed ? options_.seed : std::random_device()());
    // A stepped engine asks for no workers, and its stopwatches read Time::real, so that its
    // course follows the steps rather than the speed of the machine.
    Workers::start(options_.isStepped() ? 0 : options_.workers);
    Stopwatch::setClock(options_.isStepped() ? Time::real : nullptr);
    Sdk::watchdog().isNeeded = !options_.isStepped();
    Web::setOnline(options_.network);
    Time::reset();
    Scenes::reset();
    Device::open(options_);
    Prefs::open(Device::dataFolder() / "prefs");
    Screen::reset(Vec2(float(options_.width), float(options_.height)));
    Input::reset();
    Ui::reset();
    Mixer::open(options_.sound && !options_.isStepped(), options_.record);
    // Particles draw from a generator of their own, so that their number doesn't shift the
    // sequence of Random::shared().
    Particles::chance = Random(1);
    Screen::captureWith([this] { return new Texture(stage_->capture()); });
    world_ = std::make_unique<World>();
    ReadAhead::wantsPixels = options_.display != Display::None || options_.isTest; // a test may look at them
    Assets::start(options_.content);
    if (auto project = Assets::load<Project>("project"))
        Layers::set({project->layers.begin(), project->layers.end()}, project->sortingLayers);
    preparePackedScene({}); // none of an earlier engine
    Scenes::setSource(findPackedScene);
    // Once a new scene is there, assets that only the old one used can go.
    Scenes::loaded.add({Assets::unloadUnused});
}

Engine::~Engine() {
    // Comes before all else here, because the quit and destroy hooks may still use the world, the
    // stage and the prefs.
    end();
    world_.reset();
    stage_.reset();
    Mixer::close();
    Prefs::close();
    Device::close();
}

bool Engine::step(double dt) {
    if (hasEnded_) return false;
    takeEvents();
    // Plays the whole absence within one step, so that the hooks hear of both its beginning and
    // its end. The exchange sets the time back to 0, or the next step would repeat it.
    if (double seconds = std::exchange(awayFor_, 0)) {
        pause();
        resume(seconds);
    }
    // The clocks stand still in a paused step. A quit has to be handled here too, as closing the
    // window also pauses and the end of the frame isn't reached.
    if (isPaused_) {
        if (Device::isQuitting) end();
        return !hasEnded_;
    }
    World& world = *world_;
    Time::advance(dt);
    Device::advance(dt);
    Input::advance();
    Gui::takeTouches();
    Ui::takeTouches();
    Web::poll();
    Workers::deliver();
    Scenes::change();
    world.runStarts();
    while (Time::takeFixedStep()) world.run(Scriptlet::FixedStep);
    world.run(Scriptlet::Frame);
    world.routines.run();
    Tween::advance();
    world.run(Scriptlet::Motion);
    Particles::advanceAll();
    world.run(Scriptlet::LateFrame);
    Assets::removeUnused();
    world.removeDue();
    Ui::layout();
    stage_->draw();
    Gui::begin(stage_->painter());
    world.run(Scriptlet::Gui);
    Gui::end();
    world.routines.runEndOfFrame();
    // Takes what the Gui hooks and the routines at the end of the frame have destroyed since the
    // first removal.
    world.removeDue();
    Mixer::advance(dt);
    stage_->show();
    Prefs::write();
    if (Device::isQuitting) end();
    return !hasEnded_;
}

void Engine::waitForNextStep(std::chrono::steady_clock::time_point begin) const {
    std::this_thread::sleep_until(begin + stage_->pace(begin));
}

// What the window says. The program is in the background while its window is hidden.
void Engine::takeEvents() {
    Window::News news = stage_->takeEvents();
    using Clock = std::chrono::steady_clock;
    if (news.isHidden == true) {
        // A steady clock, so that setting the system's time while the window is hidden doesn't
        // change the length of the absence.
        hiddenSince_ = Clock::now();
        pause();
    } else if (news.isHidden == false) {
        resume(std::chrono::duration<double>(Clock::now() - hiddenSince_).count());
    }
    if (news.hasFocus) world_->tellAll([&](Scriptlet& part) { part.onFocus(*news.hasFocus); });
    if (news.isClosed) {
        pause(); // as on a phone, which ends programs in the background
        Device::quit();
    }
}

void Engine::pause() {
    // A window may be hidden first and closed later; the hooks are told only of the first pause.
    if (std::exchange(isPaused_, true)) return;
    Mixer::pauseAll(true);
    // Fingers may be lifted unseen while the program is away, so a touch that has begun must not
    // wait for its end.
    for (int finger = 0; finger < 10; ++finger) // none of them has tapped
        Input::add({.kind = InputEvent::Kind::Cancel, .finger = finger});
    world_->tellAll([](Scriptlet& part) { part.onPause(true); });
}

void Engine::resume(double secondsAway) {
    if (!std::exchange(isPaused_, false)) return;
    // The clocks catch up before the hooks are told, so that a hook that reckons with the time
    // away already reads the new time.
    Time::advanceAway(secondsAway);
    Device::advance(secondsAway);
    Device::followZone();
    Mixer::pauseAll(false);
    world_->tellAll([](Scriptlet& part) { part.onPause(false); });
}

void Engine::screenshot(const std::string& file) {
    Bytes png = stage_->capture().toPng();
    if (auto error = Files::replace(file, {reinterpret_cast<const char*>(png.data()), png.size()}))
        Log::error(file + ": " + error.message());
}

void Engine::setDrawn(bool isDrawn) { stage_->setDrawn(isDrawn); }

bool Engine::isQuitting() { return Device::isQuitting; }

void Engine::end() {
    // Set before any hook runs, so that neither a call from within one nor the later destructor
    // begins the end again.
    if (std::exchange(hasEnded_, true)) return;
    Device::isQuitting = true;
    world_->tellAll([](Scriptlet& part) { part.onQuit(); });
    // Objects go while tweens and assets are still there, since their destroy hooks may use both.
    world_->destroyAll();
    Tween::reset();
    Assets::stop();
    world_->destroyAll(); // frees what all these held
    Web::stop(1);
    Workers::stop();
    // Raised when the workers have stopped. The event is static, so without the clearing its
    // listeners would be called again at the end of the next engine.
    ending.raise();
    ending.clear();
    Stopwatch::setClock(nullptr);
    Script::reset();
}

}
