#pragma once

#include "core/acts/Act.h"

namespace game {

// The option --link. While the game runs, it is as if the link had brought it to the front.
class LinkAct : public Act {
public:
    LinkAct();
    void begin() override;
    const std::string& address() const { return address_; }
    static void describe(Describe<LinkAct>&);

private:
    std::string address_;
};

}
