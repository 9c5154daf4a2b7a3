// A switch that shows whether the player is logged in to the social network. It also reports how a log-in by the button beside it
// has ended, unless the player has changed his mind.
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/Service.h"
#include "core/settings/GameSettings.h"
#include "engine/ui/Toggle.h"

namespace game {

class NetworkSessionStateWidget : public Scriptlet {
public:
    Ref<Toggle> sessionStateToggle;

    void onLoginButtonClicked();

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<NetworkSessionStateWidget>&);

private:
    void show() { sessionStateToggle->setOn(gameSettings_->fbFakeLogin()); }
    void onLoginCompleted(bool isSuccess, LoginFailReason reason, const std::string& message);
    void stopListening();

    Ref<GameSettings> gameSettings_;
    Service<ISocialNetworkService> social_; // while its answer is awaited
};

}
