#include "tools/debug/game/DebugBugReportButton.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/profile/UserProfileController.h"
#include "net/reports/EMailHelper.h"

namespace game {

DESCRIBE(DebugBugReportButton) {
    d.base<Scriptlet>();
    d.call("OnClick", &DebugBugReportButton::onClick);
}

void DebugBugReportButton::onClick() {
    const std::string& email = CustomBuildSettings::instance()->supportAddress;
    if (email.empty()) {
        Toast::logWithConsole("This build has no address for reports.", Toast::LogLevel::Warning, 4);
        return;
    }
    auto profile = D::i<UserProfileController>();
    EMailHelper::sendEMail(
        email, "BugReport",
        "<Описание проблемы>\n\n-------------------------- \n BugReport \n Фокус-группа : " +
            (profile ? profile->focusGroupId() : ""));
}

}
