/*
 * Plays the game's own films in a window and raises the events that a network of adverts would
 * raise.
 */
#include "telemetry/adverts/PaperTheatre.h"

#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(PaperTheatre) { d.implements<IStartService>().creates<IStartService>(); }

void PaperTheatre::make() {
    auto& ads = Sdk::ads();
    // typeid matches the plain AdsSdk alone, so a real network derived from it stays, while an
    // earlier PaperTheatre is replaced.
    if (typeid(ads) == typeid(AdsSdk) || dynamic_cast<PaperTheatre*>(&ads))
        Sdk::set(std::unique_ptr<AdsSdk>(std::make_unique<PaperTheatre>()));
}

void PaperTheatre::load(Kind kind) {
    if (kind == Kind::Rewarded) later([this] { available.raise(true); });
}

PaperTheatre::~PaperTheatre() {
    if (window_) destroy(window_->node());
}

void PaperTheatre::show(Kind kind, const std::string& placement) {
    // With three films the turns go 0, 1, 2, 0; the default of -1 makes the first one 0.
    int film = (Prefs::getInt(lastFilmPref, -1) + 1) % int(std::size(films));
    // While window_ still holds a film, no second one starts and failed is raised.
    auto window = window_ ? Ref<FilmWindow>() : FilmWindow::play(films[film], kind == Kind::Rewarded);
    if (!window) return later([this, kind] { failed.raise(kind, {509, "No film"}); });
    window_ = window;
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
