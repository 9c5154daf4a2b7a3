#include "tools/runs/weeks/UnaskedWindows.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "ui/popups/Popup.h"

namespace game {

void UnaskedWindows::look() {
    if (!Input::touches().empty() || Input::keyWentDown(Key::Back)) lastTouch_ = Time::real();
}

void UnaskedWindows::onOpened(const Ref<Popup>& popup) {
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue || DialogueManager::isConversationActive()) return;
    auto& item = queue->running();
    if (item ? item->isPopupScenario() : Time::real() - lastTouch_ > answering)
        names_.push_back(popup->node()->name);
}

std::string UnaskedWindows::complaint() const {
    return names_.size() > most ? "too many windows came unasked: " + Text::join(names_, ", ") : "";
}

}
