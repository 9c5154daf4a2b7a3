/*
 * Reads the arguments of commands by their index, with a fallback for those that are not given,
 * and finds the scene nodes that they name.
 */
#include "dialogue/sequencer/SequencerTools.h"

#include "core/log/DebugConsole.h"
#include "core/util/StringTools.h"
#include "engine/scene/Scenes.h"

namespace game {

std::string SequencerTools::getParameter(const Parameters& parameters, size_t index,
                                         const std::string& otherwise) {
    return index < parameters.size() ? parameters[index] : otherwise;
}

float SequencerTools::getParameterAsFloat(const Parameters& parameters, size_t index, float otherwise) {
    // An argument that is not given yields the fallback silently; one that is no number yields it
    // too, but is logged.
    if (index >= parameters.size()) return otherwise;
    auto number = StringTools::floatTryParse(Text::replace(parameters[index], "%", ""));
    if (!number)
        DebugConsole::log("GetParameterAsTools.StringTools.FloatTryParse exception. string = " +
                              parameters[index],
                          LogType::Exception);
    return number.value_or(otherwise);
}

Value SequencerTools::toValue(const std::string& text) {
    if (auto flag = Text::parse<bool>(text)) return *flag;
    // Whole numbers are tried before fractions, so "3" stays an int while "2.5" goes on to the
    // float.
    if (auto whole = Text::parse<int>(text)) return *whole;
    if (auto number = StringTools::floatTryParse(text)) return *number;
    return text;
}

Ref<SceneNode> SequencerTools::getSubject(const std::string& specifier, Ref<SceneNode> speaker,
                                          Ref<SceneNode> listener, Ref<SceneNode> otherwise) {
    if (specifier.empty()) return otherwise ? otherwise : speaker;
    std::string name = Text::lower(specifier);
    // The two key words win over nodes of the same name, in whatever case. If that speaker or
    // listener is absent, the result is null and the fallback is not used.
    if (name == "speaker") return speaker;
    if (name == "listener") return listener;
    auto found = findSpecifier(specifier);
    return found ? found : otherwise;
}

Ref<SceneNode> SequencerTools::findSpecifier(const std::string& name) {
    if (auto active = Scenes::findByName(name)) return active;
    if (auto any = Scenes::findByName(name, Inactive::Include)) return any;
    // Case is ignored only as a last resort, so an exact "door", even an inactive one, is
    // preferred to an active "Door".
    return Scenes::findByName(name, Inactive::Include, Case::Ignore);
}

}
