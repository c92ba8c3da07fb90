import QtQuick
import QtQuick.Controls.Basic

// Says that the article is on its way. An article that is there at once never shows it.
Rectangle {
    id: sign

    property bool shown: false

    width: 132
    height: 100
    radius: 10
    color: "#cc000000"
    opacity: 0
    visible: opacity > 0
    objectName: "article is loading"

    states: State {
        when: sign.shown
        PropertyChanges { sign.opacity: 1 }
    }
    transitions: Transition {
        to: "*"

        SequentialAnimation {
            PauseAnimation { duration: sign.shown ? 250 : 0 }
            NumberAnimation { target: sign; property: "opacity"; duration: 150 }
        }
    }

    BusyIndicator {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 16
        width: 37
        height: 37
        running: sign.visible
        palette.dark: "white"
    }
    Text {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 66
        text: "正在加载..."
        color: "white"
        font.pixelSize: 14
    }
}
