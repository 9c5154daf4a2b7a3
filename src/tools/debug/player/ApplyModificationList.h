// Changes the player's data by modifications as they are stored, see ModificationInfo: pasted one after the other, or a line each
// in a text file.
#pragma once

#include "data/entities/UDModification.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class ApplyModificationList : public BaseDebugTool {
public:
    Ref<InputField> modJsonInputField;      // the text, or the file
    Ref<InputField> modTimestampInputField; // Unix time
    Ref<Toggle> modTimestampToggle;         // they take that time
    Ref<Toggle> modDeviceIdToggle;          // they count as made on this device

    void applyModification();
    void onChangedTimestampToggle(bool check);

    // Null when it can't be one. Throws for what is no JSON.
    static UDModification::Pointer getModification(const std::string& text);
    static UDModifications getUDModifications(const std::string& text);
    UDModifications prepareString(std::string text) const;

    void onStart() override;
    static void describe(Describe<ApplyModificationList>&);

private:
    UDModifications read(const std::string& text) const;
};

}
