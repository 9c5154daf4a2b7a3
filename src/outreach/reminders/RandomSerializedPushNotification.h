// One of several texts, drawn when the first of them is read: "gulls1" with the title "gulls_title_1".
#pragma once

#include "outreach/reminders/SerializedPushNotification.h"

namespace game {

class RandomSerializedPushNotification : public SerializedPushNotification {
public:
    static constexpr const char* typeName = "random";

    int count = 0; // of the texts
    std::string locPrefix, titlePrefix = "_title_";

    std::string title() const override;
    std::string message() const override;
    JSONNode toJson() const override;

    static void describe(Describe<RandomSerializedPushNotification>&);

protected:
    void read(const JSONNode& json) override;

private:
    std::string number() const;

    mutable int randomNum_ = -1;
};

}
