namespace Tamberlyn.Game;

/// <summary>Sounds that come from a place as long as its block is there: fire, torches, lit dynamite.</summary>
public sealed partial class DynamicAudioSource : Component
{
    public static void TryPlaceAudioAt(Vector3Int pos) { }
}
