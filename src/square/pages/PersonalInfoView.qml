pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Core
import News.Square

Rectangle {
    id: view

    required property HPPersonalInfoViewController controller

    color: Colors.tableGround

    Flickable {
        id: table

        anchors { fill: parent; topMargin: bar.height }
        contentHeight: cards.height
        bottomMargin: 20 + Foot.room
        flickableDirection: Flickable.VerticalFlick
        clip: true

        Column {
            id: cards

            HPPersonalInfoHeaderCell {
                userName: view.controller.userName
                userIconUrl: view.controller.userIconUrl
                userLevel: view.controller.userLevel
            }
            HPPersonalInfoCell {
                rowHeight: 50
                endsSection: true
                text: view.controller.userMood
                ink: Colors.quietText
            }
            Repeater {
                model: view.controller.rows

                delegate: HPPersonalInfoCell {
                    required property personalRow record

                    text: record.text
                    imageName: record.text
                    beginsSection: record.beginsSection
                    endsSection: record.endsSection
                    selectable: true
                    onChosen: view.controller.choose(record.text)
                }
            }
        }
    }
    LoadingSign {
        anchors.fill: table
        text: "加载中"
        patience: 200
        shown: view.controller.waiting
    }
    CustomNavBar { id: bar; nav: view.controller.nav }
}
