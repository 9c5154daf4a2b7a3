/*
 * Checks that the build has a support address and hands EMailHelper a bug report template for it,
 * which ends with the focus group of the player.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "net/reports/EMailHelper.h"

namespace game {

namespace {

class MailAct : public Act {
public:
    MailAct() : Act("mail", "opens one to the makers of the game, with the player's files and the log") {}
    void begin() override {
        const std::string& email = CustomBuildSettings::instance()->supportAddress;
        if (email.empty()) throw Error("this build has no address for reports");
        // The profile may be missing; the text then simply ends after its last label, so a report
        // can be written all the same.
        auto profile = D::i<UserProfileController>();
        EMailHelper::sendEMail(
            email, "BugReport",
            "<Описание проблемы>\n\n-------------------------- \n BugReport \n Фокус-группа : " +
                (profile ? profile->focusGroupId() : ""));
    }
    static void describe(Describe<MailAct>&);
};

DESCRIBE(MailAct) { d.base<Act>().creates<Act>(); }

}

}
