// A page to read: "terms" or "privacy", which is the argument. Its chapters are the texts "terms_1", "terms_2" and so on,
// each with its headline in the first line.
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class DocumentPopup : public VexelUIPopup {
public:
    static constexpr const char *terms = "terms", *privacy = "privacy";

    Ref<Label> title, chapter; // the second is copied for each

    // In the browser if the build names an address for it, else in a window.
    static void open(const std::string& document);

    void objectiveInit(const PopupArguments& arguments) override;
    void onFrame() override;
    static void describe(Describe<DocumentPopup>&);

private:
    std::deque<std::string> unwritten_;
};

}
