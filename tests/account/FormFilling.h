#pragma once

#include "Phone.h"

#include <QTest>
#include <kit/dialogs/Alert.h>
#include <kit/web/WebPage.h>
#include <platform/Platform.h>

// What a person does with the account screens, for any holder of a phone and a platform.
template <typename Holder>
class FormFilling : public Holder
{
public:
    using Holder::Holder;

    // Types over whatever the field holds.
    bool enter(const QString &field, const QString &text)
    {
        if (!phone()->tap(field)) return false;
        QTest::keySequence(phone()->view(), QKeySequence::SelectAll);
        phone()->press(Qt::Key_Backspace);
        keyIn(text);
        return true;
    }
    // Types wherever the keys go.
    void keyIn(const QString &text)
    {
        for (const QChar character : text)
            QTest::sendKeyEvent(QTest::Click, phone()->view(), Qt::Key_unknown, QString(character), {});
    }
    // Goes back from the screen that shows this thing.
    bool leave(const QString &thing)
    {
        return phone()->holds(thing) && phone()->tap("back") && phone()->losesSight(thing);
    }
    QString textOf(const QString &name) { return look(name, "text").toString(); }
    bool canUse(const QString &name) { return look(name, "enabled").toBool(); }

    // Waits for an alert, reads it and puts it away with the keyboard.
    QString told()
    {
        if (!Phone::waitFor([] { return Alert::current(); })) return "(no alert)";
        const Alert *alert = Alert::current();
        const bool isUsual = alert->title() == "温馨提示" && alert->buttons() == QStringList{"知道了"};
        const QString message = isUsual ? alert->message() : "(another kind of alert)";
        phone()->press(Qt::Key_Return);
        return message;
    }
    QString answerTo(const QString &button) { return phone()->tap(button) ? told() : "(no button)"; }

    // The code or link of this kind ("picture", "sms", "mail") that went out last.
    QString lastSent(const QString &kind)
    {
        const QStringList lines = this->platform.console("codes").split('\n').filter(kind + ' ');
        return lines.isEmpty() ? QString() : lines.last().section(' ', -1);
    }

    // The web page in the host of this name.
    WebPage *page(const QString &host) { return look(host, "controller").template value<WebPage *>(); }
    // Clicks the element with this id, once the page has it.
    bool clickOnPage(const QString &host, const QString &id)
    {
        QPointer<WebPage> shown = page(host);
        QObject asker;
        QVariantList middle;
        const QString script = "{ const place = document.getElementById('" + id +
                               "')?.getBoundingClientRect();"
                               "place ? [place.x + place.width / 2, place.y + place.height / 2] : [] }";
        const auto isThere = [&] {
            if (shown && !shown->isLoading())
                shown->runScript(script, &asker, [&](const QVariant &found) { middle = found.toList(); });
            return !middle.isEmpty();
        };
        if (!Phone::waitFor(isThere) || !phone()->holds(host)) return false;
        const QPointF place = phone()->item(host)->mapToScene({middle[0].toReal(), middle[1].toReal()});
        QTest::mouseClick(phone()->view(), Qt::LeftButton, {}, place.toPoint());
        return true;
    }

private:
    Phone *phone() const { return this->operator->(); }
    QVariant look(const QString &name, const char *property)
    {
        return phone()->sees(name) ? phone()->item(name)->property(property) : QVariant("(not seen)");
    }
};
