// What the game server knows of checkouts on the web; docs/server.md has the answers.
#pragma once

#include "core/util/StringTools.h"
#include "net/CommonAuthorizedServerApi.h"

namespace game {

// The calls differ only in their route; the session is left to the base class.
class StripeServerApi : public CommonAuthorizedServerApi {
public:
    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    void getPrices(ServerApiCallbacks callbacks) { get("/stripe/prices", std::move(callbacks)); }
    // The id is escaped because it stands in the query, where an "&" or "#" would cut it short.
    void verifyCheckout(const std::string& sessionId, ServerApiCallbacks callbacks) {
        get("/stripe/verify-checkout?session_id=" + StringTools::escape(sessionId), std::move(callbacks));
    }
    void redeemPurchases(ServerApiCallbacks callbacks) {
        get("/stripe/redeem-purchases", std::move(callbacks));
    }

private:
    // Sends neither a body nor a timeout, so the defaults of sendAuthorizedRequest() hold.
    void get(const std::string& route, ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(route, RequestType::GET, std::move(callbacks));
    }
};

}
