import QtQuick
import News.Kit
import News.Core
import News.Article

Rectangle {
    id: panel

    required property SettingView controller
    readonly property real buttonWidth: controller.authorKnown ? 67.5 : 280 / 3

    color: Colors.bar
    objectName: "article settings"
    Foot.bar: true

    MouseArea { anchors.fill: parent }
    Hairline { color: Colors.edge }
    PlainText {
        x: 10
        y: 5
        height: 25
        text: "设置"
        font.pixelSize: 16
        verticalAlignment: Text.AlignVCenter
    }
    Hairline { y: 35; color: Colors.edge }
    PlainText {
        x: 10
        y: 57
        height: 25
        text: "字体大小"
        font.pixelSize: 16
        color: Colors.quietText
        verticalAlignment: Text.AlignVCenter
    }
    SegmentControl {
        x: 100
        y: 53
        width: panel.width - 125
        words: ["小", "中", "大"]
        current: panel.controller.textTypeSegment
        tint: Colors.quietText
        font.pixelSize: 13
        growth: 2
        onChosen: item => panel.controller.segmentChanged(item)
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
