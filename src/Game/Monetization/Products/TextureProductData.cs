namespace Tamberlyn.Game;

/// <summary>A block texture pack.</summary>
public sealed class TextureProductData : BaseGameProductData
{
    /// <summary>The pack's name below DataBase/Textures.</summary>
    public string dataBaseName = "";
}
