// Stands in for a network of adverts where there is none: its films are the captain's own, and take turns.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Described.h"
#include "engine/device/sdk/AdsSdk.h"
#include "telemetry/adverts/FilmWindow.h"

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
    Ref<FilmWindow> window_;
};

}
