namespace Tamberlyn.Common;

public static class GameObjectUtil
{
    /// <summary>The first component of the type in all scenes, including inactive objects.</summary>
    public static T? FindObject<T>() where T : class => SceneObject.FindFirst<T>(includeInactive: true);
}
