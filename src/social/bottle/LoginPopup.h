// The window of Bottle Post. Who isn't connected finds a free name and a secret word in it, and needs one tap; who is sees the name,
// and may choose a new word. Before a name brings another island it says where the one on this device stays, and asks.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class LoginPopup : public VexelUIPopup {
public:
    Ref<InputField> name, word;
    Ref<Label> wordCaption, message, connectText, laterText, rule;
    Ref<Button> connect;
    Ref<SceneNode> form, question;
    Ref<Label> questionText;

    void onConnect();
    void onOtherIsland(); // the answers to the question
    void onStay();

    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<LoginPopup>&);

protected:
    bool isReadyToClose(bool, bool) override { return !isBusy_; }

private:
    bool isLeft() const { return currentPopupState() == PopupState::Closed; } // answers may come later
    void showThatNameIsComing();
    void fillIn(const std::string& freeName, const std::string& freeWord);
    void onEdited();
    void showWhetherFilled();
    void setBusy(bool isBusy);
    void ask(const std::string& islandName);
    bool isRead() const;
    void send();
    void onAnswer(const std::string& refusal);

    bool isConnected_ = false, isBusy_ = false;
    double asked_ = 0;
    std::string agreed_; // to go over to this name
};

}
