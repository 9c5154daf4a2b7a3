// Makes day and night on the island, and melts one into the other.
//
// The ambient light tints all that is drawn without a material. What has colours of its own for the night has one: ground
// and water, which the map passes on, and `materials`, among them that of the lamps' glow.
//
// Day and night follow the story, which begins by day. Where it tells none, the device's clock makes them.
#pragma once

#include "core/ports/IDayTime.h"
#include "engine/assets/Material.h"
#include "engine/draw/Light.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/light/DisablingObjectsContainer.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class FXController : public Scriptlet, public virtual IDayTime {
public:
    static constexpr const char* dayVariableName = "IsDay"; // of the story's scripts
    // "day" or "night": what the story has told last. It counts before the device's clock until the story is over and the
    // player has left the island.
    static constexpr const char* toldVariableName = "toldDayTime";

    struct MaterialColorSettings {
        Ref<Material> material;
        AssetReference materialLink; // in a bundle; counts when there is no material
        std::string colorPropertyName = "_color";
        Colour dayColor, nightColor;
        static void describe(Describe<MaterialColorSettings>&);
    };

    Colour giAmbientLightDay, giAmbientLightNight;
    Colour objectsDayTint, objectsNightTint; // for what the ambient light doesn't reach
    Colour groundDayTint, groundNightTint, waterDayTint, waterNightTint;
    float waterDayGloss = 0, waterNightGloss = 0, waterDaySpec = 0, waterNightSpec = 0;
    float desatureDay = 0, desatureNight = 0;
    std::vector<MaterialColorSettings> materials;
    Ref<Light> lightSource;
    Colour lightDayColor, lightNightColor;
    float lightDayIntensity = 1, lightNightIntensity = 1;
    bool followsClock = true; // night from 20 to 7, unless the story has one
    float dusk = 20;          // seconds of the change that the clock makes

    // Change softly from what is to be seen now. Of two changes the newer one wins; who waits for the other hears at
    // once that it is over.
    void setDay(double seconds) { change(0, seconds); }
    void setNight(double seconds) { change(1, seconds); }
    void setDayTime(float progress); // 0 is full day, 1 full night

    float dayTime() const { return progress_; }

    bool isDay() const override { return isDay_; }
    Colour isoObjectsTint() const { return isDay_ ? objectsDayTint : objectsNightTint; }

    void registerDisablingObject(Ref<DisablingObjectsContainer> container);
    void unregisterDisablingObject(Ref<DisablingObjectsContainer> container);
    void registerRuntimeMaterial(Ref<Material> material) override;
    void unregisterRuntimeMaterial(Ref<Material> material);

    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<FXController>&);

private:
    Steplet start();
    void change(float goal, double seconds);
    Steplet pass(float goal, double seconds);
    void tell(float goal) const { (goal > 0 ? nightStarted : dayStarted).raise(); }
    void follow(bool isDay, double seconds) { change(isDay ? 0 : 1, seconds); }
    bool shouldBeDay();

    bool isDay_ = true, followsStory_ = false;
    float progress_ = 0;
    std::optional<float> goal_; // of the change that runs
    Steplet change_;
    std::vector<Ref<DisablingObjectsContainer>> disablingObjects_;
    std::vector<Ref<Material>> runtimeMaterials_;
};

}
