/*
 * Sets up the game screen for one lottery: it takes the common description from GameScreen and
 * replaces its start and its bar, leaving the rules for payments, sharing and going back as they
 * are.
 */
#include "ActivityViewController.h"

#include "../GoldModuleCommHelp.h"
#include "GameAddress.h"

#include <core/doors/AccountDoors.h>
#include <session/LoginAndRegister.h>

ActivityViewController::ActivityViewController(std::function<QString()> address)
    : GameScreen({.color = GoldModuleCommHelp::shareInstance().getGMNavColor(),
                  .abandonQuestion = u"是否确认放弃支付"_s})
{
    WebDescription description = gameDescription();
    description.start = [address = std::move(address)] { return GameAddress::fresh(address()); };
    // The bar's button goes through popToSupperViewControll, which calls off the sharing before it
    // goes back.
    description.nav = CustomNav::moreDetailCustomNav(title(), this, u"top-fanhuinew"_s,
                                                     [this] { popToSupperViewControll(); });
    describe(description);
}

void ActivityViewController::clickToLogin()
{
    session()->customFaceStyle(GoldModuleCommHelp::shareInstance().faceStyle());
    AccountDoors::open().login(nullptr);
}
