pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Chat

Rectangle {
    id: view

    required property ChatRecorderView controller
    readonly property bool listens: controller.face === ChatRecorderView.Level
    readonly property bool cancels: controller.face === ChatRecorderView.Cancel

    objectName: "recorder"
    radius: 12
    color: "#e6202020"

    NamedPicture {
        x: view.listens ? 26 : 44
        y: 20
        width: 72
        height: 72
        name: view.listens ? "xx_page_yy_luyin" : view.cancels ? "xx_page_yy_quxiao" : "xx_page_yy_shijianduan"
    }
    Repeater {
        model: 8

        delegate: Rectangle {
            required property int index

            x: 98
            y: 82 - 7.5 * index
            width: 9 + 3 * index
            height: 4
            radius: 1
            visible: view.listens
            color: index < view.controller.level ? "white" : "#40ffffff"
        }
    }
    PlainText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 102
        text: view.listens ? "手指上滑，取消发送" : view.cancels ? "松开手指，取消发送" : "说话时间太短"
        color: "white"
        font { pixelSize: 13; bold: view.cancels }
    }
    PlainText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 127
        text: view.controller.countDownLabel
        color: Colors.warning
        font.pixelSize: 15
    }
}
