// Reads the arguments of commands.
#pragma once

#include "core/game.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"

namespace game {

class SequencerTools {
public:
    using Parameters = std::vector<std::string>;

    static std::string getParameter(const Parameters& parameters, size_t index,
                                    const std::string& otherwise = {});
    static float getParameterAsFloat(const Parameters& parameters, size_t index,
                                     float otherwise = 0); // "50%" is 50
    template<class T> static T getParameterAs(const Parameters& parameters, size_t index, T otherwise) {
        return index < parameters.size() ? Text::parse<T>(parameters[index]).value_or(otherwise) : otherwise;
    }
    static Value toValue(const std::string& text); // a bool, a number, or the text

    // "speaker", "listener", or a node's name; an empty one is the default, or else the speaker.
    static Ref<SceneNode> getSubject(const std::string& specifier, Ref<SceneNode> speaker,
                                     Ref<SceneNode> listener, Ref<SceneNode> otherwise = {});
    // An active node first, then any, then in whatever case.
    static Ref<SceneNode> findSpecifier(const std::string& name);
};

}
