// How far a download is that the player waits for: a boat sails along the bar, and one line of text says the rest. When
// nothing has come for a while, it asks whether to go on without.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class DownloadingSceneView : public Scriptlet {
public:
    static constexpr double hangTime = 20; // seconds without a byte: there is no connection

    Ref<Slider> progressBar;
    Ref<Label> progressLabel;
    std::string noInternetPopup = "NoInternetPopup";

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<DownloadingSceneView>&);

private:
    Steplet onNoInternet();
    void closeQuestion(); // bytes come in again
    void show(double share);

    int totalOperations_ = 1;
    double lastProgress_ = -1, lastTime_ = 0, shown_ = 0;
    Steplet question_;
};

}
