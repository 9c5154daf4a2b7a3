// The loading screen of the start. When all is done it goes on to the next scene by itself.
#pragma once

#include "app/startup/LoaderView.h"

namespace game {

class SimpleLoaderView : public LoaderView {
public:
    Ref<Label> versionLabel;
    std::string versionLocalizationKey = "gameVersionLabel";

    void onPlayButtonClicked() { goToNextScene(); }

    void onStart() override;
    static void describe(Describe<SimpleLoaderView>&);

protected:
    virtual void goToNextScene(); // only the first call counts
    void onSuccessLoading() override { goToNextScene(); }

    bool wentToNextScene_ = false;
};

}
