/*
 * Detects the loading scene by the active scene's name.
 */
namespace Tamberlyn.Common;

public static partial class SceneUtil
{
    public static bool IsLoadingScene() => Scene.Active.Name == LoadingScene;
}
