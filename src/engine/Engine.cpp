#include "engine/Engine.h"

#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {
bool quitting = false;
}

Options Options::test() {
    Options options;
    options.display = Display::None;
    options.sound = options.network = false;
    options.seed = 1;
    options.isTest = true;
    return options;
}

Engine::Engine(Options options) : options_(std::move(options)) {
    quitting = false;
    TypeTable::describeAll();
    Time::reset();
    Scenes::reset();
    world_ = std::make_unique<World>();
}

Engine::~Engine() {
    end();
    world_.reset();
}

bool Engine::step(double dt) {
    if (hasEnded_) return false;
    if (isPaused_) return true;
    World& world = *world_;
    Time::advance(dt);
    Workers::deliver();
    Scenes::change();
    world.runStarts();
    while (Time::takeFixedStep()) world.run(Scriptlet::FixedStep);
    world.run(Scriptlet::Frame);
    world.routines.run();
    world.run(Scriptlet::LateFrame);
    world.removeDue();
    world.run(Scriptlet::Gui);
    world.routines.runEndOfFrame();
    world.removeDue();
    if (quitting) end();
    return !hasEnded_;
}

void Engine::pause() {
    if (std::exchange(isPaused_, true)) return;
    world_->tellAll([](Scriptlet& part) { part.onPause(true); });
}

void Engine::resume(double secondsAway) {
    if (!std::exchange(isPaused_, false)) return;
    Time::advanceAway(secondsAway);
    world_->tellAll([](Scriptlet& part) { part.onPause(false); });
}

void Engine::quit() { quitting = true; }
bool Engine::isQuitting() { return quitting; }

void Engine::end() {
    if (std::exchange(hasEnded_, true)) return;
    quitting = true;
    world_->tellAll([](Scriptlet& part) { part.onQuit(); });
    world_->destroyAll();
}

}
