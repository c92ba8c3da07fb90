#pragma once

#include <QJsonObject>
#include <kit/screens/RecordList.h>
#include <square/cells/PostRow.h>

struct PostChange;

// The posts of one user as rows, the newest first. A post that comes twice stands twice.
class UserTimeline : public RecordList<PostRow>
{
public:
    // The numbers are the service's.
    enum Pager { Newer = 0, Older = 1 };

    using RecordList::RecordList;

    // Asks for the posts beyond one end of the list; while it is empty, for the newest of all.
    QJsonObject request(const QString &userId, Pager pager) const;
    // Null adds nothing, and a list no more than a page. A whole page of newer posts may have left some out
    // before it: the list then begins anew with that page, and true says that an answer for its former end
    // has no place any more.
    bool add(const QJsonValue &reply, Pager pager);
    // Tells whether the post stood here.
    bool apply(const PostChange &change);
    std::optional<HDNoticeMain> postWithId(const QString &postId) const;

private:
    QList<HDNoticeMain> dataArray() const;
};
