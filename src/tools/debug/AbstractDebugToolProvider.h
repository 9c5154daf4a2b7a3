// Puts a tool into the panel: in which scenes it serves, under which tab, and what it looks like. One for each tool.
#pragma once

#include "tools/debug/BaseDebugTool.h"

namespace game {

class AbstractDebugToolProvider : public BaseDebugTool {
public:
    virtual Ref<SceneNode> getToolBlueprint() const = 0;
    virtual std::string getToolCategory() const = 0;
    virtual std::vector<std::string> getRequiredScenes() const = 0; // by their names
    static void describe(Describe<AbstractDebugToolProvider>&);
};

// As data gives it.
class BaseDebugToolProvider : public AbstractDebugToolProvider {
public:
    std::vector<std::string> scenes;
    std::string category;
    Ref<SceneNode> toolBlueprint;

    Ref<SceneNode> getToolBlueprint() const override { return toolBlueprint; }
    std::string getToolCategory() const override { return category; }
    std::vector<std::string> getRequiredScenes() const override { return scenes; }
    static void describe(Describe<BaseDebugToolProvider>&);
};

}
