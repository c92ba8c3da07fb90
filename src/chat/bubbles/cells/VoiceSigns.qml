import QtQuick
import News.Kit
import News.Core
import News.Chat

// What a row shows of a voice: the waves in its bubble, its length, and a dot until it was heard.
Item {
    id: signs

    required property messageCell record
    required property bool playing
    readonly property rect lengthFrame: record.soundTimeLabel
    readonly property rect dotFrame: record.unreadDot
    readonly property bool isOwn: record.standsRight
    property int waves: 3

    onPlayingChanged: waves = playing ? 1 : 3

    Timer {
        interval: 333
        repeat: true
        running: signs.playing
        onTriggered: signs.waves = signs.waves % 3 + 1
    }
    NamedPicture {
        objectName: signs.playing ? "playing voice" : "voice"
        x: signs.record.bubble.x + signs.record.voiceButton.x + 9
        y: signs.record.bubble.y + signs.record.voiceButton.y + 4
        width: 22
        height: 22
        rotation: signs.isOwn ? -90 : 90
        name: (signs.isOwn ? "xx_page_yuyinbf_z" : "xx_page_yuyinbf_y") + signs.waves
    }
    PlainText {
        x: signs.isOwn ? signs.lengthFrame.right - width - 2 : signs.lengthFrame.x
        y: signs.lengthFrame.y
        text: signs.record.soundTime
        color: Colors.softText
        font.pixelSize: 12
    }
    RedPoint {
        x: signs.dotFrame.x + 1
        y: signs.dotFrame.y + 1
        width: 8
        visible: signs.dotFrame.width > 0
        Accessible.name: "未读"
    }
}
