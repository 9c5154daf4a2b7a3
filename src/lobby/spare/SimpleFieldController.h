// A field with a dotted path over it.
#pragma once

#include "lobby/objects/IsoFieldController.h"
#include "lobby/spare/LobbyCurveKP.h"

namespace game {

class SimpleFieldController : public IsoFieldController {
public:
    Ref<LobbyCurveKP> curveKP; // any point of its chain

    void buildPath(); // in place of an earlier one
    const std::vector<LobbyCurveKP::Dot>& path() const { return path_; }

    void onStart() override { buildPath(); }
    static void describe(Describe<SimpleFieldController>&);

private:
    std::vector<LobbyCurveKP::Dot> path_;
};

}
