namespace Tamberlyn.Game;

/// <summary>Puts villagers into the world.</summary>
public static partial class CharacterSpawner
{
    /// <summary>A villager on the ground of the position's column; null where there is no chunk.</summary>
    public static Character? GenericSpawnCharacter(CharacterData? data, Vector3Int position, float rotation)
    {
        var place = GetPassablePositionAbove(position);
        if (data is null || ChunkProvider.SafeGet(place.X, place.Y, place.Z) is not { } chunk)
            return null;
        var character = new Character { chunk = chunk, Position = place };
        chunk.AddCharacter(character);
        return character;
    }

    /// <summary>The first cell above the ground that a body can stand in, whatever the given height.</summary>
    public static Vector3Int GetPassablePositionAbove(Vector3Int position)
    {
        int y = PerlinNoise.GetHeightMap(position.X, position.Z);
        while (y < 255 && BlockProvider.GetData(position.X, y, position.Z) is { passability: BlockPassability.NotPassable })
            y++;
        return position with { Y = y };
    }
}
