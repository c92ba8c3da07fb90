import News.Kit
import News.Core

// Chooses one of the two pages; a red point tells of new tasks on the second.
SegmentControl {
    id: control

    required property bool marked

    width: 280
    words: ["金币是什么", "赚金币"]
    font { pixelSize: 17; bold: true }

    RedPoint {
        objectName: "new tasks"
        x: 260
        y: 5
        width: 5
        visible: control.marked
    }
}
