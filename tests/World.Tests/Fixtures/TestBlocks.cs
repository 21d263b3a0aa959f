/*
 * Loads the block database from the YAML files once per process and shares it between tests. Load
 * registers the converters and asset loaders first, because Initialize relies on them to get the
 * database through Read. Read works in two passes over the entries, and blocks, the table by name,
 * links them: the first pass creates the objects, the second fills them in and may refer to any
 * other block.
 */
namespace Tamberlyn.World.Tests;

/// <summary>The real blocks without what only the game needs: items that they drop, prices, texts and sounds.</summary>
static class TestBlocks
{
    static readonly Dictionary<string, BlockData> blocks = [];

    public static void Load()
    {
        if (BlockDataBase.Initialized)
            return;
        // Throws for a name that no file defines, while FindBlock below answers null.
        DataReader.RegisterConverter<BlockData>(static node => blocks[node.Text]);
        DataReader.RegisterConverter<AudioClip[]>(static _ => []);
        WorldHost.FindBlock = static name => blocks.GetValueOrDefault(name);
        Assets.Register("DataBase/BlockDataBase", Read);
        Assets.Register("DataBase/MaterialDataBase", static () => new MaterialDataBase());
        Assets.Register("Textures/Blocks/Decor", DecorAtlas.CreateTexture);
        Assets.RegisterLoader(static path => BoxModel.Load(path) is { } model ? DecorAtlas.CreateMesh(model) : null);
        BlockDataBase.Initialize();
    }

    static BlockDataBase Read()
    {
        var files = Directory.GetFiles(Path.Combine(Assets.Root, "DataBase/Blocks"), "*.yaml").Select(DataNode.Load).ToArray();
        var entries = files.SelectMany(static file => file.Entries.Where(static entry => entry.Key != "defaults").Select(entry => (entry.Key, entry.Value, file["defaults"]))).ToArray();
        var registry = new BlockDataBase();
        var byId = new Dictionary<int, BlockData>();
        foreach (var (name, values, _) in entries)
        {
            var block = blocks[name] = new BlockData { Name = name };
            // Several ids may lead to one block, which keeps the last as its own: [5, 6] registers
            // both and leaves id = 6.
            foreach (var id in values["id"]!.Items)
                byId[block.id = id.Int()] = block;
            // Blocks without a public field of the same name are skipped here and remain reachable
            // by id.
            typeof(BlockDataBase).GetField(name)?.SetValue(registry, block);
        }
        foreach (var (name, values, defaults) in entries)
        {
            Fill(blocks[name], values, defaults);
            // Whether a block can be halved is known only after it is filled. The half block gets
            // the same values but no id, because Fill leaves that key out.
            if (blocks[name].isCanBeHalf)
                Fill(blocks[name + "_half"] = new BlockData { Name = name + "_half", originalBlock = blocks[name] }, values, defaults);
        }
        registry.blocks = byId;
        registry.halfBlocks = [.. blocks.Values.Where(static block => block.isHalfBlock)];
        BlockAtlas.AssignSprites(blocks.Values);
        return registry;
    }

    static void Fill(BlockData block, DataNode values, DataNode? defaults)
    {
        // The defaults of the file come first, so the block's own values override them.
        foreach (var node in new[] { defaults, values })
            if (node is not null)
                DataReader.Fill(block, node, "id", "drops", "currency", "localizeTitle", "localizeDescription", "sounds");
        BlockContent.ApplyDefaults(block, sounds: null, hasDrops: false);
    }
}
