import QtQuick
import QtQuick.Controls.Basic
import News.Kit
import News.Core

Rectangle {
    id: bar

    required property AudioPlayerView controller

    radius: 6
    color: "#f8262c34"
    objectName: "audio bar"

    Icon {
        id: button

        x: 10
        y: 9
        size: 36
        glyph: bar.controller.playing ? "pause_circle_filled" : "play_circle_filled"
        color: "white"
        opacity: touch.pressed ? 0.6 : 1
        objectName: bar.controller.playing ? "pause audio" : "play audio"
        Accessible.role: Accessible.Button
        Accessible.name: bar.controller.playing ? "暂停" : "播放"

        MouseArea {
            id: touch

            anchors { fill: parent; margins: -8 }
            onClicked: bar.controller.palyAudio()
        }
    }
    Slider {
        id: slider

        x: 56
        y: 12
        width: 234
        height: 20
        padding: 0
        objectName: "audio position"
        to: bar.controller.length
        onMoved: bar.controller.sliderChanged(value)
        onPressedChanged: bar.controller.sliderHeld(pressed)

        Binding on value {
            when: !slider.pressed
            value: bar.controller.position
            restoreMode: Binding.RestoreNone
        }
        background: Rectangle {
            y: 9
            width: slider.width
            height: 2
            radius: 1
            color: "#666666"

            Rectangle {
                width: slider.visualPosition * parent.width
                height: parent.height
                radius: 1
                color: "white"
            }
        }
        handle: Rectangle {
            x: slider.visualPosition * (slider.width - width)
            y: (slider.height - height) / 2
            width: slider.pressed ? 16 : 12
            height: width
            radius: width / 2
            color: "white"
        }
    }
    Text {
        x: 56
        y: 36
        text: bar.controller.progessLabel
        color: "white"
        font.pixelSize: 9
    }
    Text {
        x: slider.x + slider.width - width
        y: 36
        text: bar.controller.durationLabel
        color: "white"
        font.pixelSize: 9
    }
    BusyIndicator {
        anchors.centerIn: parent
        width: 32
        height: 32
        running: bar.controller.loading
        visible: running
        palette.dark: "white"
    }
}
