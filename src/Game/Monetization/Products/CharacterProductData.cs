namespace Tamberlyn.Game;

/// <summary>A character customization: a body part, clothing, an animation or a sound.</summary>
public sealed class CharacterProductData : BaseGameProductData
{
    public enum ItemType { Body, Clothes, Animation, Sound }

    public enum BodyPart { Skin, Eyes, HairStyle, HairColor }

    public enum ClothesType { Hat, Shirt, Pants, Gloves, Shoes, Cloak }

    public enum AnimationType { Dances, Emotions, Gestures, Jokes }

    public enum ClothesRarity { Common, Rare, Epic, Legendary, Mythic }

    public ItemType itemType;
    public BodyPart bodyPart;
    public ClothesType clothesType;
    public AnimationType animationType;
    public ClothesRarity clothesRarity;
    public Texture2D? texture;
    public Color color = Color.White;

    /// <summary>An emote's clip, whose name is also its animator state.</summary>
    public AnimationClip? animation;
    public AudioClip? audio;

    public override bool IsUsed() => PlayerSaveUtil.IsEquippedItem(this);

    public override void Use() => PlayerSaveUtil.SetEquippedItem(this);

    public override bool IsUnlock() => premium || base.IsUnlock();
}
