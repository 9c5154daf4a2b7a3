/*
 * Recolours components by named settings and brings their first colours back. onCreate copies the
 * settings and replaces each colour in the copy by the one its component has at that time.
 * setColors applies a setting and notes its name; resetColors applies the copies of the noted
 * names.
 */
#include "ui/spare/UIElementColoring.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Shadow.h"

namespace game {

DESCRIBE(UIElementColoring::ColorComponent) {
    d.field("component", &UIElementColoring::ColorComponent::component);
    d.field("color", &UIElementColoring::ColorComponent::color);
}
DESCRIBE(UIElementColoring::ColorSettings) {
    d.field("settingName", &UIElementColoring::ColorSettings::settingName);
    d.field("colorComponents", &UIElementColoring::ColorSettings::colorComponents);
}
DESCRIBE(UIElementColoring) {
    d.base<Scriptlet>();
    d.field("settings", &UIElementColoring::settings);
    d.call("SetColors", &UIElementColoring::setColors);
    d.call("ResetColors", &UIElementColoring::resetColors);
}

Colour UIElementColoring::getColor(const Ref<Scriptlet>& component) {
    if (auto graphic = component.as<Graphic>()) return graphic->colour;
    if (auto shadow = component.as<Shadow>()) return shadow->colour;
    return {};
}

void UIElementColoring::setColor(const ColorComponent& colour) {
    if (auto graphic = colour.component.as<Graphic>()) graphic->colour = colour.color;
    if (auto shadow = colour.component.as<Shadow>()) shadow->colour = colour.color;
}

void UIElementColoring::onCreate() {
    // The copy keeps names and components, so that a name finds its first colours. A setting added
    // after this has none to go back to.
    originals_ = settings;
    for (auto& setting : originals_)
        for (auto& part : setting.colorComponents) part.color = getColor(part.component);
}

void UIElementColoring::setColors(const std::string& settingName) {
    auto setting = std::ranges::find(settings, settingName, &ColorSettings::settingName);
    if (setting == settings.end()) return;
    // Noted only once the name is found, so an unknown one changes nothing.
    changed_.insert(settingName);
    std::ranges::for_each(setting->colorComponents, setColor);
}

void UIElementColoring::resetColors() {
    // Names stay noted after a reset. If two settings coloured the same text, both copies hold its
    // first colour, so their order doesn't matter.
    for (auto& setting : originals_)
        if (changed_.contains(setting.settingName)) std::ranges::for_each(setting.colorComponents, setColor);
}

}
