/*
 * Only configures the shared order screen with addresses, colour, share button and progress line;
 * the behaviour itself is the base class's.
 */
#include "HPMyOrderViewController.h"

#include "PersonalAddresses.h"

HPMyOrderViewController::HPMyOrderViewController(const QColor &navColor)
    : OrderScreen({.addresses = ShopAddresses::inEnvironment(),
                   .startAddress = PersonalAddresses::orders,
                   .color = navColor,
                   .shareButton = ShareButton::FollowsNavigations,
                   .progressLine = true})
{
}
