namespace Tamberlyn.Game;

public static class BehaviourUtil
{
    /// <summary>A component of the current scene that routines can run on, or null.</summary>
    public static Component? Get() => Scene.Active.Name switch
    {
        SceneUtil.LoadingScene => LoadingScene.Existing.OrNull(),
        SceneUtil.LobbyScene => LobbyScene.Instance.OrNull(),
        SceneUtil.WorldScene => PlayerEntity.Instance.OrNull(),
        _ => null,
    };
}
