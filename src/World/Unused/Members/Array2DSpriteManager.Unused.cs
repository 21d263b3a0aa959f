using System.Collections;

namespace Tamberlyn.World;

public sealed partial class Array2DSpriteManager
{
    TextureArray? loadedArray;

    /// <summary>Builds the array and saves its atlas to a file.</summary>
    public void GenerateAndSave() => StartBuild(Build(saveAtlas: true));

    /// <summary>Loads the saved atlas, or builds and saves one if there is none.</summary>
    public void LoadOrGenerate() => StartBuild(Load());

    IEnumerator Load()
    {
        while (!BlockDataBase.Initialized)
            yield return Wait.EndOfFrame;
        if (SpriteUtil.LoadAtlas() is not { } loaded)
        {
            yield return Build(saveAtlas: true);
            yield break;
        }
        try
        {
            FillSpriteIndexes();
            Destroy(loadedArray);
            BindToMaterials(loadedArray = SpriteUtil.SpriteTo2DArray(loaded, loaded.Texture.Width, loaded.Texture.Width / SpriteUtil.SPRITES_ROW));
            MaterialDataBase.Initialize();
        }
        finally
        {
            IsBusy = false;
        }
    }
}
