/*
 * Checks that a window instantiated from a template draws exactly the vertices of one built
 * directly on the canvas. The same Build function serves both ways, first with the canvas as
 * parent, then with none inside the template. The first window is destroyed before the second is
 * made, so their vertices can't mix.
 */
namespace Tamberlyn.Engine.Tests.Interface;

public class TemplateTests : InterfaceTest
{
    [Fact]
    public void A_screen_from_a_template_renders_like_one_built_in_place()
    {
        static SceneObject Build(Transform? parent)
        {
            var window = Ui.Window(parent, "Title", 600, onClose: () => { });
            var group = window.Content.SceneObject.Add<ToggleGroup>();
            Ui.Button(window.Content.Transform, "Button").Interactable = false;
            Ui.Input(window.Content.Transform, "Input").Text = "text";
            Ui.Toggle(window.Content.Transform, "One", isOn: true, group);
            Ui.Slider(window.Content.Transform, 0, 10, 5);
            Ui.Dropdown(window.Content.Transform, ["a", "b"], 1);
            Ui.Label(Ui.ScrollList(window.Content.Transform).Rect.SetLayoutSize(height: 100), "List");
            return window.Panel.SceneObject;
        }

        var built = Build(canvas.Transform);
        RunFrames(2);
        // ToArray keeps the vertices beyond the destruction of the window they came from.
        var expected = canvas.GetDrawList().Vertices.ToArray();
        EngineObject.DestroyNow(built);

        var copy = new Template("Window", () => Build(null)).Instantiate(canvas.Transform);
        copy.SetActive(false);
        RunFrames();
        // Zero vertices while hidden also shows that nothing of the first window is left.
        Assert.Equal(0, canvas.GetDrawList().Vertices.Length);
        copy.SetActive(true);
        RunFrames(2);
        Assert.Equal(expected, canvas.GetDrawList().Vertices.ToArray());
    }
}
