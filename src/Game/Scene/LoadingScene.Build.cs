/*
 * Assembles the startup scene: touches the shared managers, then adds a canvas with the
 * controller, loading menu, logo and version label.
 */
using System.Reflection;

namespace Tamberlyn.Game;

public sealed partial class LoadingScene
{
    /// <summary>Builds the scene and creates the managers that persist across scenes.</summary>
    public static void Build()
    {
        _ = MainThread.Instance;
        _ = ThreadSafeEngine.Instance;
        _ = AppManager.Instance;
        _ = AudioManager.Instance;
        _ = TutorialManager.Instance;
        // Checked first because the startup scene can be built while an earlier manager still
        // exists; a second one must not be added.
        if (!Array2DSpriteManager.Instance.Exists())
            new SceneObject(nameof(Array2DSpriteManager)).Add<Array2DSpriteManager>().SceneObject.Add<MaterialAnimator>();
        var canvas = Ui.Canvas("Canvas", CanvasOrder.Startup);
        var scene = new SceneObject(nameof(LoadingScene)).Add<LoadingScene>();
        // The controller needs this canvas as the parent of its retry dialog.
        scene.canvas = canvas;
        scene.loadingMenu = LoadingMenu.Existing ?? LoadingMenu.Build();
        GameLogo.Add(canvas.Transform);
        scene.versionText = Ui.Hint(canvas.Transform, Version);
        scene.versionText.Alignment = TextAnchor.LowerRight;
        scene.versionText.Color = Color.White;
        scene.versionText.Rect.Fill(20, 14, 20, 14);
    }

    /// <summary>
    /// Cuts build metadata off at the plus sign, so "1.4.0+abc123" gives "1.4.0"; without the
    /// attribute the result is empty.
    /// </summary>
    internal static string Version =>
        typeof(LoadingScene).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0] ?? "";
}
