namespace Tamberlyn.Game;

/// <summary>The layers that decide which camera draws an object.</summary>
public static class RenderLayers
{
    public const int Default = 0;
    public const int Hands = 13;

    /// <summary>The colliders of vehicles, which block walking players.</summary>
    public const int Vehicle = 15;

    /// <summary>The local player's model, which the first-person camera must not draw.</summary>
    public const int OwnBody = 17;

    // The two portraits of the death screen.
    public const int Killer = 20;
    public const int Ghost = 21;

    public const int LookPreview = 22;
    public const int QuestMarker = 25;

    /// <summary>The model on a building's card.</summary>
    public const int BuildingPreview = 24;

    public const int ThirdPersonMask = ~(1 << Hands | 1 << Ghost | 1 << BuildingPreview | 1 << LookPreview | 1 << QuestMarker);
    public const int FirstPersonMask = ThirdPersonMask & ~(1 << OwnBody);

    /// <summary>Moves the object and all its descendants to the layer.</summary>
    public static void SetLayer(Transform root, int layer)
    {
        foreach (var transform in root.SelfAndDescendants())
            transform.SceneObject.Layer = layer;
    }
}
