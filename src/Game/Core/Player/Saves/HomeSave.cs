namespace Tamberlyn.Game;

/// <summary>The bed that a player has slept in, and respawns beside, in a <see cref="PlayerSave"/>.</summary>
[Serializable]
public sealed class HomeSave
{
    /// <summary>The half with the pillow.</summary>
    public Vector3Int bed;

    /// <summary>The cell of the player's feet before they lay down.</summary>
    public Vector3Int bedside;
}
