#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <sharing/panels/TargetGrid.h>
#include <sharing/sending/ShareWait.h>

// What the two pages that recommend the app have in common: its QR code with a caption, and the targets.
class InvitationPage : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(TargetGrid *grid READ grid CONSTANT)
    Q_PROPERTY(QString caption READ caption CONSTANT)
public:
    CustomNav *nav() const { return m_nav; }
    TargetGrid *grid() const { return m_grid; }
    QString caption() const { return m_caption; }

protected:
    // The caption is followed by the app's name.
    InvitationPage(const QString &viewFile, const TargetGridStyle &style, const QString &caption);

    // Not while a share waits.
    virtual void shareButtonClick(const ShareTarget &target) = 0;
    // Ends the wait and gives the record to the dispatcher: with the app's icon, but for a text message.
    void handOver(ShareType type, const AppShareObject &record);
    static QString appName();

    ShareWait m_wait{this};

private:
    CustomNav *m_nav;
    TargetGrid *m_grid;
    QString m_caption;
};
