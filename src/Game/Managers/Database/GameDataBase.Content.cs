namespace Tamberlyn.Game;

public sealed partial class GameDataBase
{
    /// <summary>The marker at an interface element that the tutorial points at.</summary>
    public Template? highlightPrefab;

    // Money, in the order gold, diamonds, keys. The packs also illustrate rewards: the picture of the largest one that fits.
    public List<CurrencyData> currencyList = [];
    public List<PurchaseProductData> goldPurchaseList = [];
    public List<PurchaseProductData> diamondPurchaseList = [];
    public List<PurchaseProductData> keysPurchaseList = [];

    /// <summary>The pages of the lobby's picture view.</summary>
    public List<BaseGameProductData> imagePageViewDataList = [];

    // Looks: a player's look stores places in these lists, so they only ever grow at the end.
    public List<CharacterProductData> skinTextureList = [];
    public List<CharacterProductData> eyesTextureList = [];
    public List<CharacterProductData> hairTextureList = [];
    public List<CharacterProductData> hairColorsList = [];
    public List<CharacterProductData> hatTextureList = [];
    public List<CharacterProductData> shirtTextureList = [];
    public List<CharacterProductData> pantsTextureList = [];
    public List<CharacterProductData> glovesTextureList = [];
    public List<CharacterProductData> shoesTextureList = [];
    public List<CharacterProductData> cloakTextureList = [];

    public List<CharacterProductData> danceAnimationList = [];
    public List<CharacterProductData> emotionsAnimationList = [];
    public List<CharacterProductData> gesturesAnimationList = [];
    public List<CharacterProductData> jokesAnimationList = [];
    public List<CharacterProductData> soundList = [];

    /// <summary>Fully transparent, where an item has no texture.</summary>
    public Texture2D? alphaTexture;

    /// <summary>Of held block models built from custom meshes.</summary>
    public Texture2D? customMeshTexture;

    public Shader? entityFogShader;
    public Shader? entityShadowShader;
    public Shader? itemFogShader1stView;
    public Shader? itemShadowShader1stView;
    public Shader? itemShadowInternalShader1stView;
    public Shader? itemFogShader;
    public Shader? itemShadowShader;
    public Shader? itemShadowInternalShader;

    // Goods.
    public List<ItemProductData> resourcesItemDataList = [];
    public List<ItemProductData> equipmentItemDataList = [];
    public List<ItemProductData> otherItemDataList = [];
    public List<BuildingProductData> buildingsItemDataList = [];
    public List<WorldProductData> worldsItemDataList = [];

    /// <summary>The first one is what remains when another pack fails.</summary>
    public List<TextureProductData> textureProductDataList = [];
    public List<PetProductData> petsItemDataList = [];
    public List<AddonProductData> addonDataList = [];

    public AudioClip[] lobbySceneMusic = [];
    public AudioClip[] worldSceneMusic = [];
    public AudioClip[] forestAmbient = [];
    public AudioClip[] underwaterAmbient = [];
    public AudioClip[] caveAmbient = [];

    public AudioClip? buttonClickSound;
    public AudioClip? buttonPurchaseSound;
    public AudioClip? buttonErrorSound;
    public AudioClip? buttonSuccessSound;
    public AudioClip? currencyGoldSound;
    public AudioClip? currencyDiamondSound;
    public AudioClip? currencyKeysSound;
    public AudioClip? chestRewardSound;
    public AudioClip? craftItemSound;
    public AudioClip? dropItemSound;

    // A worn-out item breaks in the hand.
    public AudioClip? crashBoneItemSound;
    public AudioClip? crashIronItemSound;
    public AudioClip? crashWoodItemSound;

    public AudioClip[] talkSounds = [];

    public Sprite? mixedForestBiomeSprite;
    public Sprite? desertBiomeSprite;
    public Sprite? forestTundraBiomeSprite;
    public Sprite? jungleBiomeSprite;
    public Sprite? savannahBiomeSprite;
    public Sprite? steppeBiomeSprite;
    public Sprite? subtropicalForestBiomeSprite;
    public Sprite? taigaBiomeSprite;
    public Sprite? tropicalForestBiomeSprite;
    public Sprite? tundraBiomeSprite;
    public Sprite? oceanBiomeSprite;
    public Sprite? hellBiomeSprite;

    public List<SlotStart> startupInventory = [];

    /// <summary>Words that public chat doesn't let through.</summary>
    public LocalizationList forbiddenWords = new();
    public Icons icons = new();
    public AbstractPowerUp[] powerUps = [];

    /// <summary>Pictures that several screens share.</summary>
    public sealed class Icons
    {
        public Sprite? lockedIcon;
        public Sprite? blueButton;
        public Sprite? greenButton;
        public Sprite? greenButtonPressed;
        public Sprite? blueButtonPressed;
        public Sprite? fillWaterIcon;
        public Sprite? eatFoodIcon;
        public Sprite? drinkWaterIcon;
    }
}
