namespace Tamberlyn.Game;

public sealed partial class BlockTextureManager
{
    const string WaitRequest = "TexturePackDownloading";

    public static Task<BlockTextureDataBase?> LoadTexturesAsync(string name) => Task.FromResult(BlockTextureDataBase.Load(name));

    public static Task<BlockTextureDataBase?> LoadDefaultTexturesAsync() => LoadTexturesAsync(DEFAULT_TEXTURE_PACK_NAME);

    /// <summary>Authoring helper: fills <see cref="dataBase"/> from the files in the "Import" folder that are named like block textures.</summary>
    public void GetTextureDataBaseFromAtlas()
    {
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
        dataBase?.Import($"Import/{dataBase.Name}/");
    }
}
