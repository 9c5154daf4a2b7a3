// The bubbles over the heads of those who speak on the island: for each at most one with a line and one with a sign.
#pragma once

#include "dialogue/barks/AbstractBarkBlob.h"
#include "dialogue/barks/AbstractBarkIntentionBlob.h"
#include "dialogue/lines/IBarkConversationUI.h"
#include "engine/base/OrderedMap.h"

namespace game {

class AbstractBarkConversationUI : public Scriptlet, public virtual IBarkConversationUI {
public:
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut) override;
    void hideSubtitle(std::shared_ptr<Subtitle> subtitle) override;
    bool hasActiveBlob(int actorId) const override;

    void showIntentionBlob(const std::string& characterName, const std::string& iconName);
    void showIntentionBlobFromBlueprint(const std::string& characterName, const std::string& iconName);
    void hideIntentionBlob(const std::string& characterName);

    void onCreate() override;
    static void describe(Describe<AbstractBarkConversationUI>&);

protected:
    // Switched off; absent when there can't be one.
    virtual Ref<AbstractBarkBlob> createSubtitleBlob() = 0;
    virtual Ref<AbstractBarkIntentionBlob> createIntentionBlob() = 0;
    virtual Ref<AbstractBarkIntentionBlob> createIntentionBlobFromBlueprint() = 0;

private:
    using CreateIntention = Ref<AbstractBarkIntentionBlob> (AbstractBarkConversationUI::*)();
    void showIntention(const std::string& characterName, const std::string& iconName, CreateIntention create);

    std::map<int, Ref<AbstractBarkBlob>> activeBlobsByCharacter_; // by the actor's id
    std::map<std::string, Ref<AbstractBarkIntentionBlob>> activeIntentionBlobsByCharacter_;
};

}
