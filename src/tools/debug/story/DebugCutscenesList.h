// Browses all conversations of the story, and lets people of the island come and move. It also marks the island's tiles, and
// tells where the camera is.
//
// Before a conversation begins, the player's data is changed as "modifications.txt" beside the game says: a JSON object a line
// (see ModificationInfo), until a heading with the Russian description of its quest.
#pragma once

#include "engine/base/Lock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "lobby/objects/IsoAlive.h"
#include "tools/debug/BaseDebugTool.h"
#include "tools/debug/ButtonList.h"
#include "tools/debug/story/TileDataContainer.h"

namespace game {

class DebugCutscenesList : public BaseDebugTool {
public:
    static constexpr const char* modFile = "modifications.txt";

    Ref<ButtonList> content, characterContent, animationContent;
    Ref<SceneNode> contentPanel;        // has the lists; the camera rests while it is open
    Ref<InputField> findCutscene;       // a part of the titles that are seen; then the one that has begun
    Ref<Label> hideButton, pauseButton; // their texts
    Ref<Label> currentAnimation, cameraPosition;
    Ref<SceneNode> tileBlueprint; // has a TileDataContainer

    void show();
    void hide();
    void hideContentPanel(); // or shows it
    void onCutsceneValueChange();
    void stopCutScene();
    void pauseCutScene();
    void showMap();
    void onConversationClick(const std::string& title);
    void onCharacterClick(const std::string& name);
    static std::vector<std::string> getObjectNames(const std::string& filter); // of conversations

    // Of all lines before the heading.
    static UDModifications readModFile(const std::string& text, const std::string& description);

    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<DebugCutscenesList>&);

private:
    static std::string captionOf(const std::string& title);
    void fillAnimationsList(const IsoAlive& character);
    void openLists(bool areOpen);
    Steplet spawnTiles();

    bool isPaused_ = false, isActive_ = false, isSpawned_ = false;
    std::vector<Ref<IsoAlive>> summonedCharacters_;
    std::vector<Ref<SceneNode>> tiles_;
    Lock camera_;
};

// The button that opens it.
class CutscenesListActivator : public BaseDebugTool {
public:
    Ref<DebugCutscenesList> listContainer;

    void activateCutScenesList();
    static void describe(Describe<CutscenesListActivator>&);

private:
    void showCutScenesList();
};

}
