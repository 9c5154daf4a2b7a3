// Registers the sounds of its scene, and takes them off again with it.
#pragma once

#include "ui/sound/AudioManager.h"

namespace game {

class SceneSoundsContainer : public Scriptlet {
public:
    bool autoLoad = true;
    std::vector<Ref<AbstractSound>> soundsList; // of a group the inner ones are registered, too

    virtual void registerSounds();
    virtual void unregisterSounds();

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<SceneSoundsContainer>&);

private:
    void registerSound(const Ref<AbstractSound>& sound);

    Ref<AudioManager> audioManager_;
};

}
