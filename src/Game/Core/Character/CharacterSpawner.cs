namespace Tamberlyn.Game;

public static partial class CharacterSpawner
{
    /// <summary>Spawns a villager on the ground of the position's column. Returns null if there is no chunk there.</summary>
    public static Character? GenericSpawnCharacter(CharacterData? data, Vector3Int position, float rotation)
    {
        var spawnPosition = GetPassablePositionAbove(position);
        if (data is null || ChunkProvider.SafeGet(spawnPosition.X, spawnPosition.Y, spawnPosition.Z) is not { } chunk)
            return null;
        var character = new Character { chunk = chunk, stats = new() { id = data.id, position = spawnPosition, rotationY = rotation, health = data.health } };
        chunk.AddCharacter(character);
        return character;
    }

    /// <summary>The lowest passable cell above the terrain in the position's column. The given Y is ignored.</summary>
    public static Vector3Int GetPassablePositionAbove(Vector3Int position)
    {
        int y = PerlinNoise.GetHeightMap(position.X, position.Z);
        while (y < 255 && BlockProvider.GetData(position.X, y, position.Z) is { passability: BlockPassability.NotPassable })
            y++;
        return position with { Y = y };
    }
}
