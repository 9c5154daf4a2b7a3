// Colours for widgets under a name: a panel that turns red, a text that goes pale. The first colours come back with
// resetColors.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class UIElementColoring : public Scriptlet {
public:
    struct ColorComponent {
        Ref<Scriptlet> component; // an image, a text, or a shadow; others stay as they are
        Colour color;
        static void describe(Describe<ColorComponent>&);
    };
    struct ColorSettings {
        std::string settingName;
        std::vector<ColorComponent> colorComponents;
        static void describe(Describe<ColorSettings>&);
    };
    std::vector<ColorSettings> settings; // of two with one name the first counts

    void setColors(const std::string& settingName);
    void resetColors();

    static Colour getColor(const Ref<Scriptlet>& component); // white for what has none
    static void setColor(const ColorComponent& colour);

    void onCreate() override;
    static void describe(Describe<UIElementColoring>&);

private:
    std::vector<ColorSettings> originals_;
    std::set<std::string> changed_;
};

}
