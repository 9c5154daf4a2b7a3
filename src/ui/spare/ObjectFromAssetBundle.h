// Stands in a scene for an object that comes from a bundle, and makes way for it. If the bundle isn't on the device yet,
// whoever waits for this placeholder hears so at once; the object still comes when somebody opens the bundle later.
#pragma once

#include "core/game.h"
#include "engine/assets/Bundle.h"
#include "engine/base/Event.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ObjectFromAssetBundle : public Scriptlet {
public:
    std::string bundleName;
    std::string objectPath; // in the bundle

    Event<Ref<ObjectFromAssetBundle>> onObjectLoadedAndApplied;

    void onStart() override { loadFromBundle(); }
    static void describe(Describe<ObjectFromAssetBundle>&);

private:
    void loadFromBundle();
    void onBundleLoaded(const Ref<Bundle>& bundle);
    Steplet apply();
    void tell() { onObjectLoadedAndApplied.raise(this); }
};

}
