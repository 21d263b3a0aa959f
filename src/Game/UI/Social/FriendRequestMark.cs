namespace Tamberlyn.Game;

/// <summary>Frames the HUD's friends button while a player in this world waits for an answer to a friend request.</summary>
sealed class FriendRequestMark : Component
{
    SceneObject frame = null!;

    public static void AddTo(SceneObject button)
    {
        var highlight = Highlightable.Build(button.Transform);
        highlight.ApplyTransforms(-4, -4);
        highlight.SceneObject.SetActive(false);
        button.Add<FriendRequestMark>().frame = highlight.SceneObject;
    }

    protected override void OnFrame() => frame.SetActive(HasRequest());

    static bool HasRequest()
    {
        var social = PlayerSocialManager.Instance;
        var players = PlayerEntity.All;
        for (var i = 0; i < players.Count; i++)
            if (!players[i].IsMine && social.IsCandidate(players[i]) && !social.IsBlocked(players[i]))
                return true;
        return false;
    }
}
