// A person whom the story may leave in a pose: who sits down in a conversation is busy with it afterwards, and still sits
// there, and looks the same way, at the next start. IsoIdleManager lets them get up.
#pragma once

#include "lobby/objects/IsoAlive.h"

namespace game {

class AnimSaveableIsoAlive : public IsoAlive {
public:
    bool haveSavedAnimation() const { return !lastUsedTrigger_.empty(); }
    std::optional<bool> hasSavedAnimation() const override { return haveSavedAnimation(); }

    void doActionMove(int x, int y, const std::string& specialBool, float time,
                      float finalDirection) override;
    void doActionAnimate(const std::string& trigger) override;
    void cancelAction(Action<> onCancel) override;
    void onConversationEnded() override;
    void init(std::shared_ptr<IsoModel> model) override;
    void onFieldReady() override;
    static void describe(Describe<AnimSaveableIsoAlive>&);

protected:
    void initOnRigSpawned() override;
    void fillSceneSpecificUserData(JSONNode& scene) const override;

private:
    void markBusy(bool isBusy) const;

    std::string lastUsedTrigger_;
};

}
