/*
 * Finds the page text of an article. load() answers from the database when the stored text is
 * usable, and turns to request() when it is absent, is no page, or came without pictures that may
 * be loaded now. In the last case the stored text waits in m_pictureless and is shown if the
 * request brings nothing better. A good answer is stored and announced in the same step.
 */
#include "ArticleText.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QThreadPool>
#include <core/database/DatabaseOperation.h>
#include <core/reading/PictureMode.h>
#include <core/service/NetEngine.h>
#include <kit/Log.h>
#include <kit/text/TextCoding.h>

namespace {

// Ends the stored text of a page that came without its pictures.
const QString picturelessMark = u"<!--needImage=0-->"_s;

// A service in trouble answers with status 200, too.
bool isPage(QStringView text)
{
    text = (text.endsWith(picturelessMark) ? text.chopped(picturelessMark.size()) : text).trimmed();
    // {"a":1} parses as an object and is refused; a page that merely begins with a brace does not
    // parse, and counts.
    if (text.startsWith(u'{')) return !QJsonDocument::fromJson(text.toUtf8()).isObject();
    return !text.isEmpty() && text != u"null";
}

} // namespace

void ArticleText::load()
{
    const QString stored = DatabaseOperation::getNewsDetailWithNewsId(m_newsId).contentSourse;
    if (!isPage(stored)) return request();
    if (!stored.endsWith(picturelessMark) || !PictureMode::mayLoad()) return Q_EMIT arrived(stored);
    m_pictureless = stored;
    request();
}

void ArticleText::request()
{
    m_requested = true;
    // Read once, so that the mark set on the answer fits what was asked for, even if the setting
    // changes meanwhile.
    const bool withPictures = PictureMode::mayLoad();
    NetEngine::sharedInstance()->getNewsDetail(m_newsId, withPictures, this,
                                               [this, withPictures](const BSAPIResponse &response) {
                                                   getNewsDetailHtmlAddressCallBack(response, withPictures);
                                               });
}

void ArticleText::getNewsDetailHtmlAddressCallBack(const BSAPIResponse &response, bool withPictures)
{
    const bool isAnswer = response.resStatusCode == 200;
    const bool refused = isAnswer && response.retCode == BSAPIResponse::Refused;
    const QString html = QString::fromUtf8(response.dataResponse);
    if (isAnswer && !refused && TextCoding::isUtf8(response.dataResponse) && isPage(html)) {
        store(withPictures ? html : html + picturelessMark);
        return Q_EMIT arrived(html);
    }
    m_pictureless.isEmpty() ? Q_EMIT failed(refused) : Q_EMIT arrived(m_pictureless);
}

// A long page takes the disk a while.
void ArticleText::store(const QString &html) const
{
    // The job holds its own copy of the record, and so does not need this object to live on.
    const NewsDetail detail(QJsonObject{{u"NewsId"_s, m_newsId}, {u"ContentSourse"_s, html}});
    QThreadPool::globalInstance()->start([detail] {
        if (!DatabaseOperation::newInsertNewsDetail(detail))
            qCWarning(moduleLog, "the article %s could not be stored", qPrintable(detail.newsId));
    });
}
