#pragma once

#include <kit/screens/ViewController.h>

// A screen whose list ends in a strip that answers a pull beyond the last row and then tucks itself away.
// PullUpFooter.qml shows the strip and tells how the list moves: `offset` is how far it is scrolled, `beyond`
// how far its end stands above its lower edge (from -40 to 0 the strip comes into view).
class PullRefreshTableViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString refreshLabel READ refreshLabel NOTIFY footerChanged)
    Q_PROPERTY(bool arrowTurned READ isArrowTurned NOTIFY footerChanged)
    Q_PROPERTY(bool spinning READ isSpinning NOTIFY footerChanged)
    Q_PROPERTY(double footerHeight MEMBER footerHeight CONSTANT)
public:
    struct Texts
    {
        QString textPull = u"上拉刷新..."_s;
        QString textRelease = u"释放开始刷新..."_s;
        QString textLoading = u"正在加载..."_s;
        QString textNoMore = u"没有更多内容了..."_s;
    };
    static constexpr double footerHeight = 40;

    explicit PullRefreshTableViewController(const QString &viewFile = {}, QObject *parent = nullptr);

    QString refreshLabel() const { return m_refreshLabel; }
    bool isArrowTurned() const { return m_arrowTurned; }
    bool isSpinning() const { return m_spinning; }
    bool isLoading() const { return m_isLoading; }
    bool hasMore() const { return m_hasMore; }

    Q_INVOKABLE void scrollViewWillBeginDragging();
    Q_INVOKABLE virtual void scrollViewDidScroll(double offset, double beyond);
    Q_INVOKABLE void scrollViewDidEndDragging(double offset, double beyond);
    Q_INVOKABLE void scrollViewDidEndDecelerating(double offset, double beyond);

    void startLoading();
    void stopLoading();

Q_SIGNALS:
    void footerChanged();
    // The list is to glide back until the strip is just out of sight.
    void tuckWanted();

protected:
    void setTexts(Texts texts);
    const Texts &texts() const { return m_texts; }
    bool isDragging() const { return m_isDragging; }
    void setRefreshLabel(const QString &text);
    // Ends the loading state at once, with this text in the strip.
    void endLoading(const QString &text);

    // Loads what startLoading() is about, and ends with stopLoading().
    virtual void refresh();
    // The reader has let go of a list that was pulled beyond its end.
    virtual void releasedBeyondEnd(double) {}

private:
    void setArrowTurned(bool turned);

    Texts m_texts;
    QString m_refreshLabel;
    bool m_arrowTurned = false;
    bool m_spinning = false;
    bool m_isDragging = false;
    bool m_isLoading = false;
    bool m_hasMore = true;
};
