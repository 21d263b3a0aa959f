namespace Tamberlyn.Game;

/// <summary>Places villagers in the world as data, and gives them their networked objects when they become active.</summary>
public static partial class CharacterSpawner
{
    const int MaxTrunkWidth = 3;

    /// <summary>Places a villager on the ground of the position's column. Returns null if there is no chunk there. Safe on any thread.</summary>
    public static Character? GenericSpawnCharacter(CharacterData? characterData, Vector3Int blockPos, float rotationY)
    {
        var position = GetPassablePositionAbove(blockPos);
        if (characterData is null || ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { } chunk)
            return null;
        var character = CreateCharacter(characterData, CreateStats(characterData, position, rotationY), chunk);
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

    /// <summary>A tree may have grown in the planned column, and a villager placed on top of it would never get down.</summary>
    public static Vector3Int AvoidTrunk(Vector3Int position)
    {
        for (var radius = 0; radius <= MaxTrunkWidth; radius++)
            foreach (var direction in (Vector3Int[])[Vector3Int.Right, Vector3Int.Left, Vector3Int.Forward, Vector3Int.Back])
                if (position + direction * radius is var cell && !BlockUtil.IsOutsideWorld(cell) && GetPassablePositionAbove(cell).Y <= position.Y + 1)
                    return cell;
        return position;
    }

    public static CharacterStats CreateStats(CharacterData characterData, Vector3Int passablePosition, float rotationY) =>
        new() { id = characterData.id, position = passablePosition, rotationY = rotationY, health = characterData.health };

    public static Character CreateCharacter(CharacterData characterData, CharacterStats characterStats, Chunk chunk) => new(chunk, null, characterData, characterStats, null);

    /// <summary>Spawns the networked object with its model and collider. Returns false if that fails. Master only.</summary>
    public static bool SpawnEntity(Character character)
    {
        if (NetworkManager.IsClient)
        {
            Log.Error("Cant spawn entity on client");
            return false;
        }
        var rotation = Angles.FromEuler(0, character.RotationY, 0);
        if (NetworkManager.SpawnObject<CharacterEntity>(CharacterEntity.TemplatePath, character.Position, rotation, owner: default(Session.PlayerRef)) is not { } entity)
            return false;
        entity.Link(character);
        entity.InitSmr();
        character.ApplyCustomization();
        return true;
    }
}
