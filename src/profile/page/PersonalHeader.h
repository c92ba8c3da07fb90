#pragma once

#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <core/records/people/UserMessage.h>
#include <optional>

// The head of the personal page: who the reader is, and the two tabs with their counts. It stands above both
// lists; the page says what its taps do.
class PersonalHeader : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(bool loggedIn MEMBER m_loggedIn NOTIFY userChanged)
    Q_PROPERTY(QString photo READ photo NOTIFY userChanged)
    Q_PROPERTY(QString name READ name NOTIFY userChanged)
    Q_PROPERTY(QString sexPicture READ sexPicture NOTIFY userChanged)
    Q_PROPERTY(QString signature READ signature NOTIFY userChanged)
    Q_PROPERTY(QString commentTab READ commentTab NOTIFY tabsChanged)
    Q_PROPERTY(QString collectTab READ collectTab NOTIFY tabsChanged)
    Q_PROPERTY(bool showsFavourites MEMBER m_showsFavourites NOTIFY tabsChanged)
public:
    QString photo() const { return m_user.userHeadUrl; }
    QString name() const;
    QString sexPicture() const;
    QString signature() const { return m_user.persionalized.simplified(); }
    QString commentTab() const;
    QString collectTab() const;

    // Reads the stored profile again.
    void showUser();
    // Without a count a tab has only its name.
    void setCommentCount(std::optional<int> count);
    void setCollectCount(std::optional<int> count);
    void setShowsFavourites(bool shows);

Q_SIGNALS:
    void userChanged();
    void tabsChanged();

    void editorTapped();
    void photoTapped();
    void nobodyTapped();
    void commentTapped();
    void collectTapped();

private:
    UserMessage m_user;
    std::optional<int> m_commentCount, m_collectCount;
    bool m_loggedIn = false;
    bool m_showsFavourites = false;
};
