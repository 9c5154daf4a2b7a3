#include "live/spare/CollectTournamentRewardBlob.h"

#include "engine/base/Text.h"

namespace game {

DESCRIBE(CollectTournamentRewardBlob) {
    d.base<Scriptlet>();
    d.field("resourceBlob", &CollectTournamentRewardBlob::resourceBlob);
    d.field("teamTargetsText", &CollectTournamentRewardBlob::teamTargetsText);
}

void CollectTournamentRewardBlob::openRewardBlob(int teamTarget) {
    if (!controller_) return;
    auto& targets = controller_->subTargets();
    auto product = targets.getAwardProduct(teamTarget);
    if (!product) return;
    resourceBlob->buildProductRewardView(product);
    if (teamTargetsText) teamTargetsText->text = targets.teamTargetsProgressText(teamTarget);
    resourceBlob->node()->setActive(true);
}

}
