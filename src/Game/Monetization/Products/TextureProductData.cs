namespace Tamberlyn.Game;

/// <summary>Another look for all blocks.</summary>
public sealed class TextureProductData : BaseGameProductData
{
    /// <summary>The pack's name below DataBase/Textures.</summary>
    public string dataBaseName = "";
}
