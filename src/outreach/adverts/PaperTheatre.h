// Stands in for a network of adverts where there is none: its films are the captain's own, and take turns. The next one is read
// beside the game and kept, so that its curtain opens at once.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Described.h"
#include "engine/device/sdk/AdsSdk.h"
#include "outreach/adverts/FilmWindow.h"

namespace game {

class PaperTheatre : public AdsSdk, public IStartService {
public:
    static constexpr const char* films[] = {"boots", "harbour", "hut"};
    static constexpr const char* lastFilmPref = "paperTheatre";

    void make() override; // in place of a missing network

    ~PaperTheatre() override;

    void load(Kind kind) override;
    bool isReady(Kind) const override { return true; }
    void show(Kind kind, const std::string& placement) override;
    static void describe(Describe<PaperTheatre>&);

private:
    static int nextFilm();
    Steplet read(int film);

    Ref<FilmWindow> window_;
    int readFilm_ = -1;
    Ref<SceneNode> blueprint_; // of that film, once it is there
    Steplet reading_;
};

}
