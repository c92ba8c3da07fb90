import QtQuick
import News.Sharing

Item {
    id: view

    required property TargetSheet controller

    TargetSheetFace {
        y: view.height - height
        sheet: view.controller
    }
}
