/*
 * Runs the page's share function and passes on the JSON object it returns, or nothing.
 */
#include "PageShare.h"

#include <QJsonDocument>
#include <core/web/rules/OwnPages.h>
#include <kit/network/WebAddress.h>

void PageShare::read(WebPage *page, QObject *context,
                     const std::function<void(const std::optional<QJsonObject> &)> &answer)
{
    const auto read = [answer](const QVariant &given) {
        // Text that is no JSON gives a null document, which is no object either. A bad picture
        // address costs only that entry.
        const QJsonDocument document = QJsonDocument::fromJson(given.toString().toUtf8());
        if (!document.isObject()) return answer({});
        QJsonObject facts = document.object();
        if (!WebAddress::isWeb(QUrl(facts.value(u"Pic").toString()))) facts.remove(u"Pic");
        answer(facts);
    };
    if (!OwnPages::runScript(page, u"GiveIsoShare();"_s, context, read)) answer({});
}
