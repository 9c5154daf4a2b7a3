// The option --link, with an address or only the id of its gift. While the game runs, it is as if the link had brought it to the front.
#pragma once

#include "core/acts/Act.h"

namespace game {

class LinkAct : public Act {
public:
    LinkAct();
    void begin() override;
    std::string address() const;
    static void describe(Describe<LinkAct>&);

private:
    std::string address_;
};

}
