namespace Tamberlyn.Game;

/// <summary>
/// The player in front of this screen: input, movement, containers, cameras and the interface. <see cref="PlayerEntity"/> has what every
/// peer knows of a player.
/// </summary>
public sealed partial class LocalPlayer
{
    public readonly PlayerControllerSAP controller;

    /// <summary>Built by <see cref="MineStart"/>.</summary>
    public PlayerInterface playerInterface = null!;

    public LocalPlayer(PlayerEntity entity)
    {
        Entity = entity;
        Actions = new(this);
        controller = entity.SceneObject.Add<PlayerControllerSAP>();
        InitStatusEffects();
        InitAnimatedInteractions();
    }

    /// <summary>Null until the player has spawned.</summary>
    public static LocalPlayer? Instance => PlayerEntity.Instance?.Local;

    /// <summary>The player as every peer sees it.</summary>
    public PlayerEntity Entity { get; }

    /// <summary>What the player does with the mouse buttons.</summary>
    public PlayerActions Actions { get; }
}
