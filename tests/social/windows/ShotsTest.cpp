/*
 * Leads the game from the preloader to the lobby and saves pictures of the lobby and of the
 * friends, letters, invitation, lives, goals and win windows. It expects nothing of them, so the
 * pictures have to be looked at by a person. People and answers are laid down before the login,
 * and each window is closed and given a second to go before the next one opens.
 */
#include "tests/social/SocialPlay.h"
#include "tests/support/QuietShop.h"
#include "tests/support/IslandPlayer.h"
#include "social/windows/FriendsPopup.h"
#include "social/windows/InvitePopup.h"
#include "ui/popups/PopupManager.h"
#include "core/eventbus/GameEvents.h"
#include "presentation/popups/WinPopup.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "lobby/flow/panels/BigPlayButton.h"
#include "app/scenes/SceneLoaderManager.h"

namespace game {
TEST(Shots, all) {
    SocialPlay play({}, "Preloader");
    leaveParcelsAlone(); leaveOffersAlone(); hearFirstTalk();
    // LANG_G picks the language of the pictures; without it the language stays as it is. It is set
    // before the first window opens.
    if (auto l = getenv("LANG_G")) Localization::setLanguage(l);
    std::string out = "/tmp/w-g/shots/";
    std::filesystem::create_directories(out);
    auto shot = [&](const std::string& name) { play.engine.screenshot(out + name + ".png"); play.engine.frames(1); };
    play.network->playing = {"vera","tomas","jonas","mila","greta","pavel","rosa","aylin"};
    play.network->invitable = {"ben","ines","karl","lia"};
    // Ids stay in small letters and names get a capital: "vera" is shown as "Vera".
    for (auto& p : {"vera","tomas","jonas","mila","greta","pavel","rosa","aylin","ben","ines","karl","lia"}) { std::string n = p; n[0] = char(toupper(n[0])); play.network->person(p)->setName(n); }
    play.office->answers["GET /mobile/progress?"] = R"([{"uid":"vera","rank":26,"isStuck":false},{"uid":"tomas","rank":25,"isStuck":true},{"uid":"jonas","rank":12,"isStuck":false},{"uid":"mila","rank":6,"isStuck":false},{"uid":"greta","rank":90,"isStuck":false},{"uid":"pavel","rank":47,"isStuck":false},{"uid":"rosa","rank":63,"isStuck":false},{"uid":"aylin","rank":20,"isStuck":false}])";
    play.office->answers["GET /mobile/progress/top"] = R"([{"score":14,"stars":3,"user":{"uid":"greta"}},{"score":9,"stars":1,"user":{"uid":"vera"}},{"score":6,"stars":1,"user":{"uid":"tomas"}}])";
    // One letter each of kinds 2, 1, 3 and 4, so that the letters picture has a row for each.
    play.office->answers["GET /mobile/request"] = PostOffice::letters(PostOffice::letter(1,2,"greta")+","+PostOffice::letter(2,1,"mila")+","+PostOffice::letter(3,3,"pavel")+","+PostOffice::letter(4,4,"rosa"), R"({"request_id":2,"to":"jonas","id":9})");
    play.office->answers["DELETE /mobile/user-requests?id=4"] = "["+PostOffice::letter(4,4,"rosa",PostOffice::goods("gold",10))+"]";
    play.office->answers["DELETE /mobile/user-requests?id=1"] = "["+PostOffice::letter(1,2,"greta",PostOffice::goods("life",1))+"]";
    SocialPlay::set("life", 2);
    play.network->meet(); 
    play.session->login(true);
    play.network->meet();
    // Fifteen seconds of game time, in which talks and windows that come up are sent away, so that
    // the lobby is seen bare. The short real sleep in each round, about 0.09 seconds in all,
    // leaves time to work that doesn't run on the game's clock.
    for (int i = 0; i < 30; ++i) { play.engine.seconds(0.5); usleep(3000); breakOffTalk(); if (PopupManager::instance()->activePopup()) PopupManager::instance()->closeActivePopup(); }
    shot("lobby");
    auto popups = PopupManager::instance();
    popups->openPopup(FriendsPopup::blueprintName); play.engine.seconds(1.5); shot("friends");
    popups->activePopup().as<FriendsPopup>()->lettersTab->open(); play.engine.seconds(0.3); shot("letters");
    play.engine.seconds(0.1);
    popups->closeActivePopup(); play.engine.seconds(1);
    popups->openPopup(InvitePopup::blueprintName); play.engine.seconds(1); shot("invite"); popups->closeActivePopup(); play.engine.seconds(1);
    popups->openPopup("GetLifes/fm_GetLifesPopup"); play.engine.seconds(1); shot("lives"); popups->closeActivePopup(); play.engine.seconds(1);
    Scenes::find<BigPlayButton>()->hardClick(); play.engine.seconds(2); shot("goals"); popups->closeActivePopup(); play.engine.seconds(1);
    { LevelWon won; won.movesLeft = 11; notify(won); }
    // The event with 11 moves left was sent just before, and puts the player between greta's 14
    // and vera's 9.
    popups->openPopup("levelCompleteStarPopup", {.opened = Action<Ref<Popup>>([](const Ref<Popup>& p) { p.as<WinPopup>()->setUpWinPopup(RuxaLevelManager::instance()->getLastAvailableLevel(), 64); })});
    play.engine.seconds(0.6); play.engine.seconds(4); shot("win");
}
}
