/*
 * Puts the player into the night sky with a chosen number of levels lit, for trying out how it
 * looks. The arguments go into the model first, then the sky is opened from that state.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/darkmode/DarkModeController.h"

namespace game {

namespace {

// "sky panda 3": the player goes there, and so many levels of that constellation are light already; "sky panda 3 1": one more was
// just won.
class SkyAct : public Act {
public:
    SkyAct() : Act("sky", "the night sky, where so many levels of a constellation have been won", "--sky") {
        takes("constellation", name_, [] {
            std::vector<std::string> names;
            if (auto sky = D::i<DarkModeController>())
                for (auto& one : sky->model().constellations()) names.push_back(one->id);
            return names;
        });
        takes("levels", levels_);
        takes("more", rest_);
    }
    // begin() uses the controller unchecked, so this has to have come back empty before it runs.
    std::string obstacle() const override {
        auto sky = D::i<DarkModeController>();
        return sky && !sky->model().constellations().empty() ? "" : "there is no sky yet";
    }
    void begin() override {
        auto sky = D::i<DarkModeController>();
        if (!sky->isReadyToActivate()) throw Error("the night sky isn't open to this player");
        // "panda 3 1" passes 3 and 1, "panda 3" passes 3 and 0. A third word that is no number
        // makes std::stoi throw.
        sky->model().debugSet(name_, levels_, rest_.empty() ? 0 : std::stoi(rest_[0]));
        sky->openDarkMode();
    }
    static void describe(Describe<SkyAct>&);

private:
    std::string name_;
    int levels_ = 0;
    std::vector<std::string> rest_;
};
DESCRIBE(SkyAct) { d.base<Act>().creates<Act>(); }

}

}
