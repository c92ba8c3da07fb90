#pragma once

#include <QJsonObject>
#include <functional>
#include <optional>

class QObject;
class WebPage;

// What a page says about itself when it is shared.
namespace PageShare {

// Asks an own page's GiveIsoShare(). Nothing when it has none, or gives anything but the text of a JSON
// object: "AppId", "OrderId", "CommodityId", "CommodityName", and "Pic" when that is a web address.
void read(WebPage *page, QObject *context,
          const std::function<void(const std::optional<QJsonObject> &)> &answer);

} // namespace PageShare
