/*
 * Reads the world's settings from YAML into one WorldData and the biomes that it lists. Register
 * hands Load to the asset system; Load readies blocks and creatures, registers converters, loads
 * the structures, then fills the world record and each biome in turn. The converters do the nested
 * work: some turn maps of names into lists through the Find methods, while ReadInlineOrFile builds
 * a whole record from a map or a shared file. An unknown biome, structure or file name throws an
 * error tied to the node that used it.
 */
namespace Tamberlyn.Game;

/// <summary>Registers the loader of <see cref="WorldData"/>, which also loads all biomes and structures.</summary>
public static class WorldAssets
{
    const string Folder = "Data/World";

    public static void Register()
    {
        CreatureDataBase.Register();
        Assets.Register("Data/World/WorldData", Load);
    }

    static WorldData? Load()
    {
        // Without the file the result is null, and no converter has been registered yet.
        if (Assets.FindFile(Folder + "/WorldData", ".yaml") is not { } file)
            return null;
        // Structures store block ids, which are assigned when the block database loads.
        _ = BlockDataBase.Instance;
        // Generation reads the types of the creatures.
        CreatureDataBase.Initialize();
        // The converters must be in place before the first Fill below, which needs them for the
        // nested types of the world and its biomes.
        WeatherAssets.RegisterConverters();
        LandmarkAssets.RegisterConverter();
        DataReader.RegisterConverter<CaveData>(ReadInlineOrFile<CaveData>);
        DataReader.RegisterConverter<RiverData>(ReadInlineOrFile<RiverData>);
        DataReader.RegisterConverter<VillageData>(ReadInlineOrFile<VillageData>);
        DataReader.RegisterConverter<LobbyStageData.Placement[]>(static node =>
            [.. node.Entries.Select(static entry => new LobbyStageData.Placement(FindStructure(entry.Key, entry.Value), DataReader.Read<Vector3Int>(entry.Value)))]);
        // The key of each entry is looked up by the given Find method and its value becomes the
        // weight, in the order of the file.
        DataReader.RegisterConverter<List<ProbabilityObject<StructureData>>>(node => ReadWeights(node, FindStructure));
        DataReader.RegisterConverter<List<ProbabilityObject<BlockData>>>(node => ReadWeights(node, FindBlock));
        DataReader.RegisterConverter<List<ProbabilityObject<InhabitantData>>>(node => ReadWeights<InhabitantData>(node, CreatureDataBase.Find));
        DataReader.RegisterConverter<List<ProbabilityObject<OreHeap>>>(static node => [.. node.Entries.Select(static entry => ReadOre(entry.Key, entry.Value))]);
        DataReader.RegisterConverter<CaveData.CaveExtraBlock[]>(node =>
            [.. node.Entries.Select(static entry => new CaveData.CaveExtraBlock { data = FindBlock(entry.Key, entry.Value), weight = entry.Value.Float() })]);
        DataReader.RegisterConverter<CaveData.TunnelWeight[]>(static node => [.. node.Entries.Select(static entry => new CaveData.TunnelWeight { name = entry.Key, weight = entry.Value.Float() })]);
        DataReader.RegisterConverter<VillageData.StructureProbability[]>(static node =>
            [.. node.Entries.Select(static entry => new VillageData.StructureProbability { structure = FindStructure(entry.Key, entry.Value), minMax = DataReader.Read<Vector2Int>(entry.Value) })]);
        DataReader.RegisterConverter<CharacterData.CharacterProbability[]>(static node =>
            [.. node.Entries.Select(static entry => new CharacterData.CharacterProbability { character = CharacterDataBase.Find(entry.Key, entry.Value), minMax = DataReader.Read<Vector2Int>(entry.Value) })]);

        // Must come before the biomes are filled, because FindStructure rejects a structure whose
        // dataV2 is still empty.
        StructureLibrary.Load();
        var data = new WorldData();
        var node = DataNode.Load(file);
        // The biomeList key is named here because the loop below handles it: its items are names
        // of biome files, not values to convert.
        DataReader.Fill(data, node, "biomeList");
        foreach (var name in node["biomeList"]?.Items ?? [])
            data.biomeList.Add(FillBiome(name));
        return data;
    }

    /// <summary>Fills the existing named instance, because seed items may already reference the biome for their growth modifiers.</summary>
    static BiomeData FillBiome(DataNode name)
    {
        var biome = NamedContent<BiomeData>.Get(name.Text);
        var file = Assets.FindFile($"{Folder}/Biomes/{name.Text}", ".yaml") ?? throw name.Error($"there is no biome assets/{Folder}/Biomes/{name.Text}.yaml");
        DataReader.Fill(biome, DataNode.Load(file));
        return biome;
    }

    /// <summary>Reads a map of names to weights, such as "forest: 3".</summary>
    static List<ProbabilityObject<T>> ReadWeights<T>(DataNode node, Func<string, DataNode, T> find) =>
        [.. node.Entries.Select(entry => new ProbabilityObject<T> { obj = find(entry.Key, entry.Value), probability = ReadWeight(entry.Value) })];

    /// <summary>
    /// Zero passes, so an entry can stay listed with no weight; a negative number or NaN fails the
    /// pattern and throws.
    /// </summary>
    static float ReadWeight(DataNode node) => node.Float() is >= 0 and var weight ? weight : throw node.Error("a weight can't be negative");

    /// <summary>Reads an entry such as "oreCoal: [10, 5, 14]": weight, min vein length, max vein length.</summary>
    static ProbabilityObject<OreHeap> ReadOre(string name, DataNode node)
    {
        // The pattern matches any value and only serves to name it. The three numbers arrive as
        // floats, and the casts cut off fractions, so a length of 5.9 becomes 5.
        var (weight, minLength, maxLength) = DataReader.Read<Vector3>(node) is var numbers ? (numbers.X, (int)numbers.Y, (int)numbers.Z) : default;
        return new ProbabilityObject<OreHeap> { obj = new OreHeap { block = FindBlock(name, node), size = new Vector2Int(minLength, maxLength) }, probability = weight };
    }

    /// <summary>
    /// Having an instance under the name is not enough: one with null or empty dataV2 counts as
    /// unknown, and the error points at the entry that named it.
    /// </summary>
    static StructureData FindStructure(string name, DataNode source) =>
        NamedContent<StructureData>.Get(name) is { dataV2.Length: > 0 } structure ? structure : throw source.Error($"there is no structure '{name}' in assets/{StructureLibrary.Folder}");

    static BlockData FindBlock(string name, DataNode source) => DefinitionLibrary.Instance.Find<BlockData>(name, source);

    static T ReadRecord<T>(DataNode node) where T : new()
    {
        var record = new T();
        DataReader.Fill(record, node);
        return record;
    }

    /// <summary>Registers a converter for records of a biome. What <paramref name="findError"/> returns is reported with its file and line.</summary>
    internal static void RegisterConverter<T>(Func<T, string?> findError) where T : EngineObject, new() => DataReader.RegisterConverter(node =>
    {
        var data = ReadInlineOrFile<T>(node);
        // An empty node gives null and skips the check. The error points at the node in the biome,
        // even if the record came from a shared file. TrimEnd drops the space left by an empty
        // Name, giving "LandmarkData: ..." instead of "LandmarkData : ...".
        return data is not null && findError(data) is { } error ? throw node.Error($"{typeof(T).Name} {data.Name}".TrimEnd() + $": {error}") : data;
    });

    /// <summary>The node is either an inline map or the name of a file shared by several biomes.</summary>
    static T? ReadInlineOrFile<T>(DataNode node) where T : EngineObject, new()
    {
        if (node.IsEmpty)
            return null;
        if (node.IsMap)
            return ReadRecord<T>(node);
        // The text is a path relative to Folder and may contain subfolders. The file is read anew
        // for each reference, so biomes that share it get separate records.
        var path = $"{Folder}/{node.Text}";
        var file = Assets.FindFile(path, ".yaml") ?? throw node.Error($"there is no file assets/{path}.yaml");
        var record = ReadRecord<T>(DataNode.Load(file));
        // Only the last part is kept, so "Caves/deep" is named "deep". Set after filling, it
        // replaces any name read from the file.
        record.Name = Path.GetFileName(path);
        return record;
    }
}
