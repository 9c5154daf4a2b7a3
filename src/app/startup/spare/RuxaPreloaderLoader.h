// The entry of a game that has the publisher's kit on some platforms only. It brings the kit's object, which stays over
// all scenes.
#pragma once

#include "app/startup/spare/KestrunePreloaderLoader.h"

namespace game {

class RuxaPreloaderLoader : public KestrunePreloaderLoader {
public:
    Ref<SceneNode> kestruneBlueprint;
    bool useKestruneOnAndroid = false, useKestruneOniOS = false;

    void onCreate() override;
    static void describe(Describe<RuxaPreloaderLoader>&);

protected:
    bool isReady() const override { return !useKestrune_ || KestrunePreloaderLoader::isReady(); }

private:
    bool useKestrune_ = false;
};

}
