import QtQuick
import News.Kit
import News.Core
import News.Account

FormFrame {
    id: view

    required property ThirdPartyViewController controller

    screen: controller

    ViewHost {
        anchors.fill: parent
        objectName: "login page"
        controller: view.controller.page
    }
    LoadingSign {
        anchors.fill: parent
        text: "加载中..."
        shown: view.controller.page.loading
    }
}
