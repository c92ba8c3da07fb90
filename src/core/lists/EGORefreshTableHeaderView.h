#pragma once

#include <QDateTime>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <functional>

// The owner of a list that can be pulled down. Every answer may be missing.
struct EGORefreshTableDelegate
{
    std::function<void()> didTriggerRefresh;
    std::function<bool()> dataSourceIsLoading;
    std::function<QDateTime()> dataSourceLastUpdated;
};

// What the strip says.
struct RefreshCaptions
{
    QString normal = u"下拉即可更新"_s;
    QString pulling = u"松开可以刷新"_s;
    QString loading = u"正在刷新"_s;
    std::function<QString(const QDateTime &)> lastUpdated = {}; // the whole line; none: "最后更新: 刚刚"
};

// The strip above a list's first row: it watches how far the reader pulls, asks the owner to reload, and says
// what goes on. Offsets are negative while the list is pulled down.
class EGORefreshTableHeaderView : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(State state READ state NOTIFY stateChanged)
    Q_PROPERTY(QString status READ status NOTIFY stateChanged)
    Q_PROPERTY(QString lastUpdated READ lastUpdated NOTIFY lastUpdatedChanged)
    Q_PROPERTY(double inset READ inset NOTIFY insetChanged)
public:
    enum State { Pulling, Normal, Loading };
    Q_ENUM(State)

    explicit EGORefreshTableHeaderView(EGORefreshTableDelegate delegate, QObject *parent = nullptr);

    State state() const { return m_state; }
    void setState(State state);
    void setCaptions(RefreshCaptions captions);
    QString status() const;
    // "最后更新: 刚刚"; empty when the owner does not know.
    QString lastUpdated() const { return m_lastUpdated; }
    void refreshLastUpdatedDate();
    // How much room the strip keeps above the first row while the owner reloads.
    double inset() const { return m_inset; }

    Q_INVOKABLE void egoRefreshScrollViewDidScroll(double offset, bool dragging);
    Q_INVOKABLE void egoRefreshScrollViewDidEndDragging(double offset);
    void egoRefreshScrollViewDataSourceDidFinishedLoading();
    // As if the reader had pulled: the strip stands open and loads.
    void standOpen();

Q_SIGNALS:
    void stateChanged();
    void lastUpdatedChanged();
    void insetChanged();
    // The owner is done: the list glides back over the strip.
    void closed();

private:
    bool isLoading() const { return m_delegate.dataSourceIsLoading && m_delegate.dataSourceIsLoading(); }
    void setInset(double inset);
    void dragged(double offset);

    EGORefreshTableDelegate m_delegate;
    RefreshCaptions m_captions;
    State m_state = Normal;
    QString m_lastUpdated;
    double m_inset = 0;
};
