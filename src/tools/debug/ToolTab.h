// A tab of the panel with its page, which has two columns of tools.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"

namespace game {

class ToolTab : public Scriptlet {
public:
    Ref<Label> tabName;
    Ref<Button> tabButton;
    Ref<Image> selfImage;
    Ref<SceneNode> contentTemplate, contentParent; // the page, whose children are the columns
    Ref<SceneNode> toolWrapper;                    // the card around each tool, see ToolCard
    Colour openedColor, closedColor{0.68f, 0.68f, 0.68f};
    Event<Ref<ToolTab>> tabOpened;

    const std::string& category() const { return category_; }
    Ref<ToolTab> setUp(const std::string& category); // absent: there is no page for it
    void openTab();
    void closeTab();
    void addTool(const Ref<SceneNode>& blueprint);
    float height() const; // of its page; 0 while it is closed

    void onStart() override;
    static void describe(Describe<ToolTab>&);

private:
    Ref<SceneNode> shortestColumn() const;

    std::string category_;
    Ref<SceneNode> content_;
};

}
