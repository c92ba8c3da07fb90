#include "PageShare.h"

#include <QJsonDocument>
#include <kit/web/WebPage.h>

void PageShare::read(WebPage *page, QObject *context,
                     std::function<void(const std::optional<QJsonObject> &)> answer)
{
    page->runScript(u"GiveIsoShare();"_s, context, [answer = std::move(answer)](const QVariant &given) {
        const QJsonDocument document = QJsonDocument::fromJson(given.toString().toUtf8());
        if (!document.isObject()) return answer({});
        QJsonObject facts = document.object();
        if (!PageText::isWeb(QUrl(facts.value(u"Pic").toString()))) facts.remove(u"Pic");
        answer(facts);
    });
}
