import News.Kit
import News.Core

FormFrame {
    required property FormScreen controller

    screen: controller
    Foot.keptFree: false // the audio bar stands on it, as on most screens
}
