// Commands for the short animations that a cut-scene puts into the island: blueprints with a OneShotAnim, in
// resources/island/shows/ or in the container "OneShotAnims". The story calls each by a name of its own.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"
#include "lobby/anim/OneShotAnim.h"
#include "lobby/characters/IsoAliveRigSettings.h"

namespace game {

// "OneShotAnimSpawn(simple,gull,first_gull)": on the screen; "(iso,gull,first_gull,hut,Roof)": at a thing, or at a node below
// it; "(xy,gull,first_gull,7,4)": on a tile, or with "false" at a point of the world.
class SequencerCommandOneShotAnimSpawn : public SequencerCommand {
public:
    // Calls back with the blueprint's node, or with nothing.
    static Steplet loadAnimObject(std::string name, Action<Ref<SceneNode>> loaded);
    static void describe(Describe<SequencerCommandOneShotAnimSpawn>&);

protected:
    void play(const Value&) override;

private:
    void spawn(const Ref<SceneNode>& blueprint);
    Ref<SceneNode> anchor() const;
};

// "OneShotAnimMimic(first_boat,Hull,isoObject,boat,sea)": it wears the look of that thing, or with "bundle" a picture.
class SequencerCommandOneShotAnimMimic : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandOneShotAnimMimic>&);

protected:
    void play(const Value&) override;
};

// "OneShotAnimTrigger(first_boat,leave)"
class SequencerCommandOneShotAnimTrigger : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandOneShotAnimTrigger>&);

protected:
    void play(const Value&) override;
};

// "OneShotAnimDestroy(first_boat,0.5)"
class SequencerCommandOneShotAnimDestroy : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandOneShotAnimDestroy>&);

protected:
    void play(const Value&) override;
};

// "PreloadOneShotAnim(gull)"
class SequencerCommandPreloadOneShotAnim : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandPreloadOneShotAnim>&);

protected:
    void play(const Value&) override;
};

// "PreloadOneShotRig(captain,raincoat)": another body of that person
class SequencerCommandPreloadOneShotRig : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandPreloadOneShotRig>&);

protected:
    void play(const Value&) override;

private:
    Steplet load(Ref<IsoAliveRigSettings> settings);
};

}
