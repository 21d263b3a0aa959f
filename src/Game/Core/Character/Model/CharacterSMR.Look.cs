namespace Tamberlyn.Game;

/// <summary>The look: nine indexes into the lists of DataBase/Looks.yaml. An index outside its list leaves that part out.</summary>
public sealed partial class CharacterSMR
{
    /// <summary>The order of the indexes, in saves and remote calls.</summary>
    public enum LookPart { Skin, Eyes, HairColor, Hair, Shirt, Pants, Gloves, Shoes, Cloak }

    public const int PartCount = 9;

    readonly int[] skinIndexes = [.. Enumerable.Repeat(-1, PartCount)];

    public static List<CharacterProductData> GetParts(LookPart part) => part switch
    {
        LookPart.Skin => GameDataBase.Instance.skinTextureList,
        LookPart.Eyes => GameDataBase.Instance.eyesTextureList,
        LookPart.HairColor => GameDataBase.Instance.hairColorsList,
        LookPart.Hair => GameDataBase.Instance.hairTextureList,
        LookPart.Shirt => GameDataBase.Instance.shirtTextureList,
        LookPart.Pants => GameDataBase.Instance.pantsTextureList,
        LookPart.Gloves => GameDataBase.Instance.glovesTextureList,
        LookPart.Shoes => GameDataBase.Instance.shoesTextureList,
        _ => GameDataBase.Instance.cloakTextureList,
    };

    /// <summary>A copy, with -1 for each absent part.</summary>
    public int[] GetSkinIndexes() => [.. skinIndexes];

    public void SetSkinFromIndexes(int[] indexes)
    {
        if (indexes.Length < PartCount)
        {
            Log.Error($"Data length: {indexes.Length}");
            return;
        }
        for (var i = 0; i < PartCount; i++)
        {
            var record = GetParts((LookPart)i).ElementAtOrDefault(indexes[i]);
            skinIndexes[i] = record is null ? -1 : indexes[i];
            SetRenderedModel((LookPart)i, record);
        }
    }

    /// <summary>Without a descriptor, each part is drawn from its whole list, and no cloak is as likely as each cloak.</summary>
    public void RandomizeModel(SkinRandomDescriptor? descriptor = null)
    {
        if (descriptor is null)
        {
            SetSkinFromIndexes([.. Enum.GetValues<LookPart>().Select(static part => Random.Shared.Next(part == LookPart.Cloak ? -1 : 0, GetParts(part).Count))]);
            return;
        }
        CharacterProductData?[] records =
        [
            descriptor.GetRandomSkin(), descriptor.GetRandomEyes(), descriptor.GetRandomHairColor(), descriptor.GetRandomHairStyle(), descriptor.GetRandomShirt(),
            descriptor.GetRandomPants(), descriptor.GetRandomGloves(), descriptor.GetRandomShoes(), descriptor.GetRandomCloak(),
        ];
        SetSkinFromIndexes([.. records.Select(static (record, i) => GetParts((LookPart)i).IndexOf(record!))]);
    }

    /// <summary>What a new player looks like.</summary>
    public void InitDefaultModel() => SetSkinFromIndexes([0, 0, 0, 0, 0, 0, -1, -1, -1]);

    public void InitSpecifiedModelShortest()
    {
        if (data is not null)
            SetSkinFromIndexes([data.skinId, data.eyesId, data.hairColorId, data.hairId, data.shirtId, data.pantsId, data.glovesId, data.shoesId, data.cloakId]);
    }

    /// <summary>A layer without a texture is not drawn at all, which saves its draw call.</summary>
    static void SetLayerTexture(Drawable renderer, CharacterProductData? record)
    {
        RenderUtil.SetTexture(renderer, record?.texture);
        renderer.Enabled = record is not null;
    }

    void SetRenderedModel(LookPart part, CharacterProductData? record)
    {
        if (part == LookPart.HairColor)
        {
            RenderUtil.SetColor(renderData.hairRenderer, record?.color ?? Color.White);
            return;
        }
        SetLayerTexture(part switch
        {
            LookPart.Skin => renderData.skinRenderer,
            LookPart.Eyes => renderData.eyesRenderer,
            LookPart.Hair => renderData.hairRenderer,
            LookPart.Shirt => renderData.shirtRenderer,
            LookPart.Pants => renderData.pantsRenderer,
            LookPart.Gloves => renderData.glovesRenderer,
            LookPart.Shoes => renderData.shoesRenderer,
            _ => renderData.cloakRenderer,
        }, record);
    }
}
