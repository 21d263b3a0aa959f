namespace Tamberlyn.Game;

public static class GameObjectUtil
{
    /// <summary>The first component of the type in all scenes, hidden ones too.</summary>
    public static T? FindObject<T>() where T : class => SceneObject.FindFirst<T>(includeInactive: true);
}
