/*
 * Measures what the shop popup costs: how long it takes and how many frames pass until it is
 * drawn, and how slow the slowest frame is while its full list scrolls. Both benchmarks bring an
 * engine with pictures to the lobby and step it by hand in sixtieths of a second, so game time
 * passes only in these steps. The popup is reached through the popup manager, so each run depends
 * on the shop being the active popup.
 */
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "goods/products/CurrencyPopupController.h"
#include "shop/RuxaShopScrollPopup.h"
#include "tests/support/QuietStory.h"
#include "ui/popups/PopupManager.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

constexpr double frame = 1 / 60.0;

void enterLobby(Engine& engine) {
    Device::facts().memoryMb = 4096;
    Scenes::load("Preloader");
    for (int i = 0; i < 150; ++i) hearFirstTalk(), engine.step(frame);
}

Ref<RuxaShopScrollPopup> shop() { return PopupManager::instance()->activePopup().as<RuxaShopScrollPopup>(); }

void passSecond(Engine& engine) {
    for (int i = 0; i < 60; ++i) engine.step(frame);
}

// From the tap on the plus to the first picture with the shop in it.
void openShop(benchmark::State& state) {
    Engine engine(withPicture());
    enterLobby(engine);
    int frames = 0;
    for (auto _ : state) {
        D::i<CurrencyPopupController>()->openGoldsPopup();
        // The popup may need several frames to come up, so at least one is stepped before asking
        // for it. The extra frame after the loop draws it.
        do engine.step(frame), ++frames;
        while (!shop());
        engine.step(frame), ++frames;
        // Closing and settling stay out of the time, and the next round starts with the shop
        // closed again.
        state.PauseTiming();
        passSecond(engine);
        PopupManager::instance()->closeActivePopup();
        passSecond(engine);
        state.ResumeTiming();
    }
    state.counters["frames"] = double(frames) / double(state.iterations());
    ComponentProvider::clear();
}
BENCHMARK(openShop)->Iterations(10)->Unit(benchmark::kMillisecond);

// The list of all packs runs from one end to the other and back; each frame at its best of three runs.
void scrollPacks(benchmark::State& state) {
    constexpr int frames = 240;
    std::vector<double> best(frames, 1);
    Engine engine(withPicture());
    enterLobby(engine);
    D::i<CurrencyPopupController>()->openGoldsPopup();
    passSecond(engine);
    shop()->onMoreOffersButtonClick();
    passSecond(engine);
    for (auto _ : state)
        for (int i = 0; i < frames; ++i) {
            // The share runs from 0 to just under 2 and folds back at 1: frame 60 gives position
            // 0.5, frame 120 gives 1, frame 180 gives 0.5 again.
            float share = float(i) / (frames / 2);
            shop()->scroll->setPosition({share < 1 ? share : 2 - share, 1});
            double before = mainThreadSeconds();
            engine.step(frame);
            best[size_t(i)] = std::min(best[size_t(i)], mainThreadSeconds() - before);
        }
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
    ComponentProvider::clear();
}
BENCHMARK(scrollPacks)->Iterations(3)->Unit(benchmark::kMillisecond);

}

}
