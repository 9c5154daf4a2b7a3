// Brings the products of the player's group from the game server, once in each run.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class FocusGroupProductsLoader : public IStartService,
                                 public std::enable_shared_from_this<FocusGroupProductsLoader> {
public:
    void make() override;
    bool isCompleted() const { return isCompleted_; } // in any way
    bool productsUpdated() const { return areProductsUpdated_; }
    static void describe(Describe<FocusGroupProductsLoader>&);

private:
    Steplet load();

    bool isCompleted_ = false, areProductsUpdated_ = false;
};

}
