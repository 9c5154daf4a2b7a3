/*
 * A check that tells by toast why a move can't begin, and the steplet that makes the move. It
 * locks the screen, asks for the switch, waits until the groups are loaded or patience runs out,
 * and then compares the profile's group with the wanted one.
 */
#include "tools/debug/player/FocusGroupMove.h"

#include "app/focus/FocusGroupController.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "ui/popups/IPopupManager.h"

namespace game {

bool FocusGroupMove::isPossible(const std::string& group) {
    auto profile = D::i<UserProfileController>();
    const char* reason = !profile || !profile->userProfile()->modelLoaded()
                             ? "Пока что не загружен userProfile"
                         : !Text::parse<int>(group) ? "Введите номер ФГ"
                                                    : nullptr;
    if (reason) Toast::log(reason, Toast::LogLevel::Debug, 4);
    return !reason;
}

Steplet FocusGroupMove::move(std::string group) {
    auto groups = D::i<FocusGroupController>();
    auto profile = D::i<UserProfileController>();
    if (!groups || !profile) co_return;
    Toast::log(Text::format("Мигрируем в {0} ФГ. Ждите.", group), Toast::LogLevel::Debug, 4);
    // As a local of the steplet, the lock lasts through all the waiting and goes when the steplet
    // ends.
    Lock screen = D::i<IUILocker>()->lockGui(false);
    groups->switchFocusGroup(group);
    for (double end = Time::real() + patience; !groups->isLoaded() && Time::real() < end;) co_yield nullptr;
    if (profile->focusGroupId() != group)
        Toast::logWithConsole("The player stays in focus group " + profile->focusGroupId(),
                              Toast::LogLevel::Warning, 4);
}

}
