import QtQuick

// The sign of another service whose accounts can be used here.
Rectangle {
    id: badge

    required property string picture
    readonly property var signs: ({
        "Xinglang_WeiBo": { sign: "微", ground: "#e8563f" },
        "QQWeiBo": { sign: "Q", ground: "#38a0dc" },
        "ZVTencentWeiBo": { sign: "腾", ground: "#4a6fd0" }
    })

    width: 50
    height: width
    radius: width / 2
    color: signs[picture].ground

    Text {
        anchors.centerIn: parent
        text: badge.signs[badge.picture].sign
        color: "white"
        font { pixelSize: badge.width * 0.46; bold: true }
    }
}
