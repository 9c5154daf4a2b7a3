// How a person can look: which parts of the rig are shown, and with which texture.
#pragma once

#include "core/game.h"
#include "engine/assets/Material.h"
#include "engine/scene/SceneNode.h"
#include "ui/bundles/AssetReference.h"

namespace game {

struct IsoAliveViewState {
    std::string stateName;
    std::vector<Ref<SceneNode>> activeSceneNodes; // the other switchable ones are hidden
    bool overrideTexture = false;
    Ref<Texture> stateTexture;
    bool showParticlesOnAppear = false;
    bool isSignificant = false; // it is kept in the player's progress
    std::string transitionTo;   // what follows
    Ref<Material> transitionMaterial;
    float transitionTime = 1; // seconds
    static void describe(Describe<IsoAliveViewState>&);
};

// The same as the settings of a rig have it.
struct IsoAliveViewStateDescription {
    std::string stateName;
    std::vector<std::string> activeSceneNodesNames; // paths in the model
    bool overrideTexture = false;
    AssetReference stateTexture;
    bool showParticlesOnAppear = false;
    bool isSignificant = false;
    std::string transitionTo;
    AssetReference transitionMaterial;
    float transitionTime = 1;
    static void describe(Describe<IsoAliveViewStateDescription>&);
};

// A trigger of an animator, and the state in which it ends.
struct TriggerClipNamePair {
    std::string trigger, stateName;
    static void describe(Describe<TriggerClipNamePair>&);
};

// A part of a rig in a simple and a fine form.
struct LodsObject {
    Ref<SceneNode> lowLOD, highLOD;
    static void describe(Describe<LodsObject>&);
};

}
