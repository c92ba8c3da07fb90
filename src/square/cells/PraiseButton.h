#pragma once

#include <QPointer>
#include <QString>

class PostCells;

// The praise button of one post in one list. It can be kept until a reply comes: when the list has gone by
// then, nothing happens. A row that is built anew has an enabled one.
class PraiseButton
{
public:
    PraiseButton() = default;
    PraiseButton(PostCells *cells, const QString &postId);

    void setEnabled(bool enabled) const;

private:
    QPointer<QObject> m_cells;
    QString m_postId;
};
