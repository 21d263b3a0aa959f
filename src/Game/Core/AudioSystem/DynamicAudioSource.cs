namespace Tamberlyn.Game;

/// <summary>Positional sounds that play as long as their block exists: fire, torches, lit dynamite.</summary>
public sealed partial class DynamicAudioSource : Component
{
    public static void TryPlaceAudioAt(Vector3Int pos) { }
}
