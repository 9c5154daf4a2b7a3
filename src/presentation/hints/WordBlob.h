// A few words that come over the board by themselves and go again. Of several texts it says another one each time.
#pragma once

#include "core/i18n/UILocalize.h"
#include "engine/base/Lock.h"
#include "level/bubbles/Blob.h"

namespace game {

class WordBlob : public Blob {
public:
    std::vector<std::string> texts; // keys
    Ref<UILocalize> words;
    double stay = 0.9; // seconds
    int strength = 1;  // see UpperEdge

    void display() override;
    void hide() override;

    void onDestroy() override { edge_.release(); }
    static void describe(Describe<WordBlob>&);

private:
    static inline size_t said_ = 0; // so many up to now
    Lock edge_;
};

}
