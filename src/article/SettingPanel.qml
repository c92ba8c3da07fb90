pragma ComponentBehavior: Bound

import QtQuick
import News.Article

Rectangle {
    id: panel

    required property SettingView controller
    readonly property real buttonWidth: controller.authorKnown ? 67.5 : 280 / 3

    color: "#fbfbfc"
    objectName: "article settings"

    MouseArea { anchors.fill: parent }
    Rectangle { width: parent.width; height: 1; color: "#e3e6ea" }
    Text {
        x: 10
        y: 5
        height: 25
        text: "设置"
        font.pixelSize: 16
        color: "#333333"
        verticalAlignment: Text.AlignVCenter
    }
    Rectangle { y: 35; width: parent.width; height: 1; color: "#e3e6ea" }
    Text {
        x: 10
        y: 57
        height: 25
        text: "字体大小"
        font.pixelSize: 16
        color: "#8a9099"
        verticalAlignment: Text.AlignVCenter
    }
    Rectangle {
        x: 100
        y: 53
        width: panel.width - 125
        height: 35
        radius: 5
        color: "white"
        border.color: "#b9bfc7"

        Rectangle {
            x: 2 + panel.controller.textTypeSegment * (parent.width - 4) / 3
            y: 2
            width: (parent.width - 4) / 3
            height: parent.height - 4
            radius: 4
            color: "#8a9099"

            Behavior on x {
                NumberAnimation { duration: 150; easing.type: Easing.OutCubic }
            }
        }
        Repeater {
            model: ["小", "中", "大"]

            delegate: Text {
                id: segment

                required property int index
                required property string modelData
                readonly property bool chosen: panel.controller.textTypeSegment === index

                x: index * parent.width / 3
                width: parent.width / 3
                height: parent.height
                text: modelData
                font.pixelSize: 13 + index * 2
                color: chosen ? "white" : "#5d646d"
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter

                MouseArea {
                    anchors.fill: parent
                    onClicked: panel.controller.segmentChanged(segment.index)
                }
            }
        }
    }
    Row {
        x: 10
        y: 101.5
        spacing: 10

        SettingButton {
            width: panel.buttonWidth
            picture: panel.controller.collected ? "NewsDetail_Dark_collect-ico" : "NewsDetail_collect-ico"
            text: "收藏文章"
            onTapped: panel.controller.collectionNewsNew()
        }
        SettingButton {
            width: panel.buttonWidth
            picture: "sheZhi-chakanzuozhefuzhilianjie"
            text: "复制链接"
            onTapped: panel.controller.coplLinkClick()
        }
        SettingButton {
            width: panel.buttonWidth
            picture: "NewsDetail_report"
            text: "举报"
            onTapped: panel.controller.reportLinkClick()
        }
        SettingButton {
            width: panel.buttonWidth
            visible: panel.controller.authorKnown
            picture: "sheZhi-chakanzuozhe"
            text: "查看作者"
            onTapped: panel.controller.checkAuthorClick()
        }
    }
}
