/*
 * Hands OrderScreen the function that builds the order list's address, not a finished text, so
 * user and session are read when it is called.
 */
#include "MyOrderViewController.h"

#include <session/LoginAndRegister.h>

MyOrderViewController::MyOrderViewController()
    : OrderScreen({.addresses = ShopAddresses::withPrefix({}), .startAddress = orders})
{
}

QString MyOrderViewController::orders()
{
    return ShopAddresses::withPrefix({}).orderList(session()->getUserID()) +
           Address::filled(u"&sessionId=%@"_s, {session()->getSessionId()});
}
