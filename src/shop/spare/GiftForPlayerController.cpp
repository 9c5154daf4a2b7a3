/*
 * Opens a gift popup while a promotion is on. checkGift starts a steplet that loads the dates,
 * compares them with the present time, waits for a quiet moment and opens the popup. The claim
 * that it puts on the product's controller is the one checkGift looks up, so a paid gift isn't
 * offered again.
 */
#include "shop/spare/GiftForPlayerController.h"

#include "app/focus/QuietMoment.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Text.h"
#include "engine/libs/Web.h"
#include "goods/products/BaseProductController.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(GiftForPlayerController) {
    d.base<Scriptlet>();
    d.field("popupName", &GiftForPlayerController::popupName).tag("names", "popups");
    d.call("CheckGift", &GiftForPlayerController::checkGift);
}

void GiftForPlayerController::checkGift() {
    if (!Claims::isPaid(giftClaim)) startSteplet(offer());
}

static bool isNowWithin(const std::string& dates) {
    auto parts = Text::split(Text::trim(dates), " ");
    // Any other number of parts means no gift and isn't logged, unlike two parts that can't be
    // read as dates.
    if (parts.size() != 2) return false;
    auto begin = parseDateTime(parts[0]), end = parseDateTime(parts[1]);
    if (!begin || !end) {
        DebugConsole::log("promo.txt has no date: " + dates.substr(0, 100), LogType::Error);
        return false;
    }
    auto now = DateTimeProvider::now();
    // Both ends belong to the promotion.
    return *begin <= now && now <= *end;
}

Steplet GiftForPlayerController::offer() {
    auto servers = CustomBuildSettings::instance()->getAssetBundleServerUrls(AssetBundleServer::Cloudflare);
    if (servers.empty()) co_return;
    constexpr size_t longest = 1000;
    WebRequest request = Web::get(servers[0] + "/promo.txt").limit(longest).send();
    while (!request.done()) co_yield nullptr;
    // A failed request ends here like a date out of range: no popup, and no second try in this
    // steplet.
    if (request.status() != 200 || !isNowWithin(request.text())) co_return;

    constexpr int quietFrames = 10;
    // The quiet frames must follow one another: after seven of them, one busy frame sets the count
    // to 0, and ten more are needed.
    for (int quiet = 0; quiet < quietFrames; co_yield nullptr)
        quiet = QuietMoment::isNow() && !AbstractLobbyTutorial::isTutorialRunning() ? quiet + 1 : 0;
    auto claim = [](const Ref<Popup>& popup) {
        // Inactive children are searched too, so a controller that is still hidden gets its claim.
        if (auto gift = popup->node()->inChildren<BaseProductController>(Inactive::Include))
            gift->claim.id = gift->claim.mark = giftClaim;
    };
    D::i<IPopupManager>()->openPopup(popupName, {.opened = {this, claim}});
}

}
