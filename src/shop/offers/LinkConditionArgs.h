// What the conditions of links go by, by its name.
#pragma once

#include "core/game.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"

namespace game {

struct BoughtOfferInfo;

class LinkConditionArgs {
public:
    static constexpr const char *offerModel = "offerModel", *isBought = "isBought",
                                *boughtProducts = "boughtProducts";

    static LinkConditionArgs createArgs(const BoughtOfferInfo& info);

    void setArg(const std::string& name, Value value);
    template<class T>
    std::optional<T> getArg(const std::string& name) const { // nothing: missing, or of another kind
        auto found = args_.find(name);
        return found == args_.end() || !found->second.template is<T>()
                   ? std::nullopt
                   : std::optional<T>(found->second.template as<T>());
    }
    std::string toString() const; // for the log

private:
    OrderedMap<std::string, Value> args_;
};

}
