#pragma once

#include <kit/Clock.h>
#include <kit/screens/ViewController.h>

class PhoneWindow;

// A view that is presented over the whole window, on a dimming mask. It owns the view, and both are deleted
// after their exit. A press that began before it came stays with whatever holds it.
class ViewInfo : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
    Q_PROPERTY(Viewable *displayView READ displayView CONSTANT)
    Q_PROPERTY(QRectF displayRect READ displayRect CONSTANT)
    Q_PROPERTY(QSizeF viewScale READ viewScale NOTIFY stepped)
    Q_PROPERTY(double maskAlpha READ maskAlpha NOTIFY stepped)
    Q_PROPERTY(int duration READ duration NOTIFY stepped)
public:
    // TV opens as a line that then grows high; Popping overshoots a little.
    enum Type { TV, Popping };
    using Completion = std::function<void()>;

    ViewInfo(Viewable *view, Type type, const QRectF &rect, Completion shown);
    ~ViewInfo() override;

    Viewable *displayView() const { return m_view; }
    QRectF displayRect() const { return m_rect; }
    // Where the step under way leads, and in how many milliseconds.
    QSizeF viewScale() const { return m_step.scale; }
    double maskAlpha() const { return m_step.maskAlpha; }
    int duration() const { return m_step.duration; }

    void setType(Type type) { m_type = type; }
    void setMaskCanTouch(bool canTouch) { m_maskCanTouch = canTouch; }
    void show();
    // However often it is asked, there is one exit; the latest completion that was given runs for each time.
    void hide(Completion hidden = {});
    // At once, without an exit.
    void removeMaskViewAndDisplay();
    Q_INVOKABLE void maskViewTouch();

Q_SIGNALS:
    void stepped();
    void removed();

private:
    struct Step
    {
        int duration;
        QSizeF scale;
        double maskAlpha;
    };
    void showTV();
    void showPopping();
    void hideTV();
    void hidePopping();
    void run(const QList<Step> &steps);
    void takeNextStep();

    Viewable *m_view;
    Type m_type;
    QRectF m_rect;
    Completion m_showBlock, m_hideBlock;
    Step m_step{};
    QList<Step> m_stepsLeft;
    ClockTimer m_timer;
    int m_hides = 0;
    bool m_maskCanTouch = true;
};

// The stack of presented views. Whatever hides acts on the one that was presented last, if any.
namespace ViewAnimation {

// What they lie on.
PhoneWindow *getTopView();
ViewInfo *showView(Viewable *view, ViewInfo::Type type, const QRectF &finalRect,
                   ViewInfo::Completion completion = {});
void hideView();
void hideViewByCompletion(ViewInfo::Completion completion);
void hideViewByType(ViewInfo::Type type, ViewInfo::Completion completion = {});
// Whether a tap on the topmost mask hides its view, as it does at first.
void setTopMaskViewCanTouch(bool canTouch);

} // namespace ViewAnimation
