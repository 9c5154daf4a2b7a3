// The player's answers: a row of buttons below the line that they answer, which appear once its text is complete. For more
// answers than a row has, the panel grows.
#pragma once

#include "dialogue/ui/base/AbstractUIResponseMenuControls.h"
#include "dialogue/ui/base/UISliderTimer.h"
#include "dialogue/ui/screen/ResponseButton.h"
#include "engine/base/Curve.h"
#include "engine/base/Lock.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace game {

class ResponseMenuControls : public AbstractUIResponseMenuControls {
public:
    Ref<SceneNode> panel;
    Ref<Image> pcImage; // the player's portrait and name
    Ref<Label> pcName;
    std::vector<Ref<ResponseButton>> buttons, messengerButtons; // the latter below a postcard
    Ref<UISliderTimer> nguiTimer;
    Ref<SceneNode> goldPanel; // comes into view for answers that cost something

    Ref<UiRect> growingPanel, text;
    float roomForButtons = 0; // units that the text leaves to them at its lower edge
    int buttonsInPanel = 2;   // without growing
    float rowHeight = 0;      // by which it grows for each one beyond

    // Where the line is shown that is answered. Set by the screen.
    AbstractUISubtitleControls* reminder = nullptr;

    AbstractUISubtitleControls& subtitleReminder() override { return *reminder; }
    void setActive(bool value) override;
    void clearResponseButtons() override;
    void setResponseButtons(const Responses& responses, const Ref<SceneNode>& target,
                            bool customView) override;
    void startTimer(float timeout) override;
    void setPCPortrait(const Ref<Sprite>& portrait, const std::string& name) override;
    void setActorPortraitTexture(const std::string& actorName, const Ref<Sprite>& portrait) override;

    void layOut(int answers); // makes room for so many below the line
    void update();            // each frame
    void updateLanguage() override;

    static void describe(Describe<ResponseMenuControls>&);

private:
    using Buttons = std::vector<Ref<ResponseButton>>;

    static Ref<ResponseButton> nextAvailable(const Buttons& buttons, bool fromLast);
    static void setResponseButton(const Ref<ResponseButton>& button,
                                  const std::shared_ptr<Response>& response, const Ref<SceneNode>& target);
    void showButtons(bool value);

    Ref<Sprite> pcPortraitTexture_;
    std::string pcPortraitName_;
    bool showGoldPanel_ = false, waitsForText_ = false;
    std::optional<float> height_, textHeight_; // of panel and text, without answers
    Tween growing_;
};

}
