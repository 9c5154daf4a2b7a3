/*
 * Plays the game's own films in place of adverts. make() puts a fresh player into Sdk, load()
 * reads the next film ahead of time, and show() opens it in a window and passes the window's
 * events on as those of an advert. They agree on the film through one stored number, which show()
 * moves on.
 */
#include "outreach/adverts/PaperTheatre.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/steplets/StepletRunner.h"
#include "engine/assets/Assets.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(PaperTheatre) { d.implements<IStartService>().creates<IStartService>(); }

void PaperTheatre::make() {
    auto& ads = Sdk::ads();
    // A plain AdsSdk or an earlier PaperTheatre gives way; any other subclass stays, as typeid
    // compares the exact class.
    if (typeid(ads) == typeid(AdsSdk) || dynamic_cast<PaperTheatre*>(&ads))
        Sdk::set(std::unique_ptr<AdsSdk>(std::make_unique<PaperTheatre>()));
}

// After film 2 comes (2 + 1) % 3 = 0; with nothing stored, -1 leads to 0 as well.
int PaperTheatre::nextFilm() { return (Prefs::getInt(lastFilmPref, -1) + 1) % int(std::size(films)); }

void PaperTheatre::load(Kind kind) {
    if (kind == Kind::Rewarded) later([this] { available.raise(true); });
    if (readFilm_ == nextFilm()) return;
    readFilm_ = nextFilm();
    reading_.stop();
    reading_ = StepletRunner::immortalInstance()->runSteplet(read(readFilm_));
}

// Once the game is open, whose start has enough to read.
Steplet PaperTheatre::read(int film) {
    auto isPlaying = [] {
        auto scene = SceneLoaderManager::activeSceneType();
        return (scene == SceneType::Lobby || scene == SceneType::InGame) &&
               !SceneLoaderManager::instance()->isLoading();
    };
    while (!isPlaying()) co_yield nullptr;
    AssetLoad load = Assets::loadAsync(FilmWindow::pathOf(films[film]));
    while (load.keepWaiting()) co_yield nullptr;
    blueprint_ = load.result<SceneNode>();
}

PaperTheatre::~PaperTheatre() {
    reading_.stop();
    if (window_) destroy(window_->node());
}

void PaperTheatre::show(Kind kind, const std::string& placement) {
    int film = nextFilm();
    auto window = window_ ? Ref<FilmWindow>() : FilmWindow::play(films[film], kind == Kind::Rewarded);
    if (!window) return later([this, kind] { failed.raise(kind, {509, "No film"}); });
    window_ = window;
    // Stored at the opening: a film that is broken off still counts as shown, and the next load()
    // reads another.
    Prefs::setInt(lastFilmPref, film);
    Prefs::save();
    if (kind == Kind::Rewarded) window->ended.add([this, placement] { rewarded.raise(placement); });
    window->closed.add([this, kind] { closed.raise(kind); });
    later([this, kind] {
        opened.raise(kind);
        if (kind == Kind::Interstitial) shown.raise();
    });
}

}
