#pragma once

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The reader chooses when pictures are loaded.
class SysConfigurationViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    // In the order of SystemConfiguration::PictureMode.
    Q_PROPERTY(QStringList modes READ modes CONSTANT)
    Q_PROPERTY(int mode MEMBER m_mode NOTIFY modeChanged)
    // A stored mode that is not ticks all three.
    Q_PROPERTY(bool modeIsKnown READ isModeKnown NOTIFY modeChanged)
public:
    SysConfigurationViewController();

    CustomNav *nav() const { return m_nav; }
    static QStringList modes() { return {u"加载"_s, u"不加载"_s, u"仅wifi下加载"_s}; }
    bool isModeKnown() const { return m_mode >= 0 && m_mode < modes().size(); }
    Q_INVOKABLE void choose(int mode);

Q_SIGNALS:
    void modeChanged();

private:
    CustomNav *m_nav;
    int m_mode;
};
