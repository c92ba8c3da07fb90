import QtQuick
import News.Kit

// The sign of another service whose accounts can be used here.
Rectangle {
    id: badge

    required property string picture
    readonly property var signs: ({
        "Xinglang_WeiBo": { letter: "微", ground: "#e8563f" },
        "QQWeiBo": { letter: "Q", ground: "#38a0dc" },
        "ZVTencentWeiBo": { letter: "腾", ground: "#4a6fd0" }
    })

    height: width
    radius: width / 2
    color: signs[picture]?.ground ?? "transparent"

    PlainText {
        anchors.centerIn: parent
        text: badge.signs[badge.picture]?.letter ?? ""
        color: "white"
        font.pixelSize: Math.max(14, badge.width * 0.44)
    }
}
