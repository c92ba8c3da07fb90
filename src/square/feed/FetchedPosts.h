#pragma once

#include <kit/screens/RecordList.h>
#include <square/data/HDCoreDataHelper.h>

// One list of the post store as rows, which follow it. Only the order is held: a post is read when its row is
// asked for, and the `record` of a row is its PostRow.
class FetchedPosts : public RecordList<PostPlace>
{
public:
    explicit FetchedPosts(QObject *parent);

    void performFetch(SquareMode mode);
    QVariant data(const QModelIndex &index, int role) const override;

private:
    void follow(const QSet<QString> &changedKeys);

    std::optional<SquareMode> m_mode;
};
