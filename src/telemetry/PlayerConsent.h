// Keeps the player's answer on this device. A run that writes its reports into a folder counts as a yes, for that run.
#pragma once

#include "core/ports/IPlayerConsent.h"
#include "core/ports/IStartService.h"
#include "engine/base/Described.h"

namespace game {

class PlayerConsent : public IPlayerConsent,
                      public IStartService,
                      public std::enable_shared_from_this<PlayerConsent> {
public:
    static constexpr const char* prefKey = "TermsPrefKey"; // 1: given
    static inline bool isPersonThere = false;              // who can be asked

    bool isGiven() const override;
    bool isDue() const override { return isPersonThere && !isGiven(); }
    void give() override;
    void withdraw() override;

    void make() override;
    static void describe(Describe<PlayerConsent>&);
};

}
