#include "pages/UnseenWindow.h"

GtkWidget* NewUnseenWindow() {
    const auto behave = [](void* ours, void*) {
        auto* theirs = static_cast<GtkWidgetClass*>(g_type_class_ref(GTK_TYPE_OFFSCREEN_WINDOW));
        auto* widget = GTK_WIDGET_CLASS(ours);
        widget->realize = theirs->realize;
        widget->show = theirs->show;
        widget->hide = theirs->hide;
        widget->get_preferred_width = theirs->get_preferred_width;
        widget->get_preferred_height = theirs->get_preferred_height;
        widget->size_allocate = theirs->size_allocate;
        GTK_CONTAINER_CLASS(ours)->check_resize = GTK_CONTAINER_CLASS(theirs)->check_resize;
    };
    const GType type = g_type_register_static_simple(GTK_TYPE_WINDOW, "UnseenWindow", sizeof(GtkWindowClass), behave,
                                                     sizeof(GtkWindow), nullptr, GTypeFlags(0));
    return GTK_WIDGET(g_object_new(type, nullptr));
}
